/*
 * Keeps two sets of integer constants: commands in QZCmd, and in QZKeys the keys of requests,
 * responses and saved data. There is no state and no function here. A number alone doesn't lead
 * back to one name: 1 is both QZ_PROTOCOL_KEY_USER_ID and QZ_RESP_KEY_BINARY_DATA. As inline
 * constexpr, they can be included in many source files without a clash of definitions.
 */
#pragma once

// Numbers of the first server protocol and of the first format of saves. Nothing reads them any more.
namespace Orvale::QZCmd {
inline constexpr int QZ_CMD_GET_SERVER_TIME = 100;
inline constexpr int QZ_CMD_CHECK_SERVER_CONFIG = 101;
inline constexpr int QZ_CMD_ASK_USER_DATA_IS_VISIBLE = 102;
inline constexpr int QZ_CMD_LOAD_USER_DATA = 103;
inline constexpr int QZ_CMD_SAVE_USER_DATA = 104;
inline constexpr int QZ_CMD_ASK_AB_TYPE = 105;
inline constexpr int QZ_CMD_ASK_SMART_INVITE = 106;
inline constexpr int QZ_CMD_REGISTER_SMART_INVITE = 107;
inline constexpr int QZ_CMD_CHECK_REDEEM_CODE = 108;
inline constexpr int QZ_CMD_SEND_MAIL_FEEDBACK = 109;
inline constexpr int QZ_CMD_BEGIN_PAYMENT = 110;
// 110 is followed by 112, and 111 has no name here. Each value is written out, so adding or
// removing a line doesn't shift the others.
inline constexpr int QZ_CMD_COMPLETE_PAYMENT = 112;
inline constexpr int QZ_CMD_FB_INSTALL_LOGGER = 113;
inline constexpr int QZ_CMD_DELETE_ACCOUNT = 114;
inline constexpr int QZ_CMD_CHECK_EVENT_STREET_VENDOR = 115;
inline constexpr int QZ_CMD_VKSPROMOTION_REWARD_ASKING = 116;
inline constexpr int QZ_CMD_VKSPROMOTION_REWARD_CLAIMED = 117;
}  // namespace Orvale::QZCmd

namespace Orvale::QZKeys {
inline constexpr int QZ_USERDATA_KEY_EVENT_ROOT = 34000;
inline constexpr int QZ_USERDATA_KEY_EVENT_ROOT_V2 = 1000000;
inline constexpr int QZ_KEY_DIAMOND_DEALER_SAVE_DATA = 306;
inline constexpr int QZ_PROTOCOL_KEY_USER_ID = 1;
inline constexpr int QZ_PROTOCOL_KEY_USER_BINARY_DATA = 2;
inline constexpr int QZ_PROTOCAL_KEY_CLIENT_SESSION = 26;
inline constexpr int QZ_RESP_KEY_SUCCESS = 0;
inline constexpr int QZ_RESP_KEY_BINARY_DATA = 1;
inline constexpr int QZ_RESP_KEY_SERVERTIME = 4;
inline constexpr int QZ_RESP_KEY_INT_RESULT_02 = 9;
// The same 9 as QZ_RESP_KEY_INT_RESULT_02: a switch with both names as cases would not compile.
inline constexpr int QZ_RESP_KEY_SPECIAL_OFFER = 9;
inline constexpr int QZ_RESP_KEY_SPEC_EVENT_ID_ROOT = 1000;
inline constexpr int QZ_RESP_KEY_MYSTERY_EVENT_ID_ROOT = 22000;
inline constexpr int QZ_RESP_KEY_CASH_MISSION_EVENT_ID_ROOT = 86000;
inline constexpr int QZ_RESP_KEY_LEGACY_COLLECTION_EVENT_ID_ROOT = 112000;
inline constexpr int QZ_VKSPROMOTION_REWARD_RESP_REWARD_ROOT = 20;
inline constexpr int SHOW_ADS_FAILED_BATTLE_N_TIME = 55;
inline constexpr int SHOW_ADS_FAILED_BATTLE_N_MINS = 56;
inline constexpr int SHOW_ADS_FAILED_BATTLE_RATE_OF_GOLD = 57;
inline constexpr int SHOW_ADS_FAILED_BATTLE_RATE_OF_CASH = 58;
}  // namespace Orvale::QZKeys
