#pragma once

// Texts that several screens show, by their numbers. One that a single file shows has its name there.
namespace Orvale::SharedText {

inline constexpr int kAreYouSure = 3005;    // "Are you sure?"
inline constexpr int kError = 3020;         // "Error"
inline constexpr int kDay = 5174;           // "Day {0}"
inline constexpr int kSignInFailed = 5222;  // "Signing in didn't work. Your progress stays on this device."
inline constexpr int kDownloadFailed = 5230;
inline constexpr int kNothingComesThrough = 5233;
inline constexpr int kWarning = 5262;            // "Warning"
inline constexpr int kStoreNotReady = 5444;      // "The store is not ready. Please try again later."
inline constexpr int kPurchaseFailed = 5635;     // "The purchase failed. Nothing was charged."
inline constexpr int kPurchaseCancelled = 5637;  // "You cancelled the purchase."
inline constexpr int kBuyTheGunFirst = 5638;     // "You need the gun before it can wear a skin. Buy it now?"
inline constexpr int kFree = 8044;               // "Free"
inline constexpr int kDamage = 8086;             // "Damage"
inline constexpr int kEventIsOver = 10696;       // "This event is over. The next one starts soon."
inline constexpr int kActive = 10711;            // "Active"
inline constexpr int kJustAMoment = 10714;       // "Just a moment, please."
inline constexpr int kServerIsAway = 10715;
inline constexpr int kBoxLevel = 24401;                // "Box level {0}"
inline constexpr int kRaidPass = 28801;                // "Raid pass"
inline constexpr int kPleaseWait = 31052;              // "Please wait"
inline constexpr int kLoadingResult = 61401;           // "Loading..."
inline constexpr int kLoading = 101655;                // "Loading"
inline constexpr int kMission = 101681;                // "Mission"
inline constexpr int kNextAdIn = 101716;               // "Next ad in"
inline constexpr int kUpgrade = 101731;                // "Upgrade"
inline constexpr int kFull = 101737;                   // "Full"
inline constexpr int kPowerOfAllGuns = 101740;         // "Power of all guns"
inline constexpr int kClearTowerFloor = 101748;        // "Clear tower floor {0}"
inline constexpr int kReward = 101758;                 // "Reward"
inline constexpr int kStart = 101759;                  // "Start"
inline constexpr int kYouOwnIt = 101763;               // "Owned"
inline constexpr int kTonight = 101837;                // "Tonight:"
inline constexpr int kClaim = 101860;                  // "Claim"
inline constexpr int kClaimed = 101865;                // "Claimed"
inline constexpr int kFloor = 101874;                  // "Floor"
inline constexpr int kBuyThisSkin = 101915;            // "Do you want to buy this skin?"
inline constexpr int kNotDuringIntroduction = 101916;  // "Not until the tutorial is over."
inline constexpr int kSafeIsFull = 102005;             // "Full"
inline constexpr int kRankUp = 102218;                 // "Rank up"
inline constexpr int kTier = 102242;                   // "Tier"
inline constexpr int kQuestPass = 102262;              // "Quest pass"
inline constexpr int kSweep = 102265;                  // "Sweep"
inline constexpr int kNewIn = 102353;                  // "New in {0}"
inline constexpr int kMissionNumber = 102415;          // "Mission {0}"
inline constexpr int kVipTicket = 105009;              // "+{0} raid ticket a day"

}  // namespace Orvale::SharedText
