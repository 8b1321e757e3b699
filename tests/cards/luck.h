/*
 * Puts a running game into the state that the card, box and spinner tests start from, and moves
 * its clock. Construction ends on the map with the cards open and the server's time known, so a
 * test body can act at once. Tests then pass hours or enter the event, and read the result from
 * the game's own singletons. That state is shared by the whole game, so the fixture has to live as
 * long as the test looks at it.
 */
#pragma once

#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "engine/data/resources.h"
#include "engine/services/time_service.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "tests/support/real_game.h"

namespace Orvale::test {

// On the map, with cards, boxes and the spinner open, and the server's time known.
class LuckyGame : public RealGame {
public:
    explicit LuckyGame(std::string_view entries = "{}") : RealGame("mission11", entries) { Arrive(); }

    void Arrive() {
        GoToMap();
        RunUntil(
            [] { return CardSystemController::IsOpen() && ServerConfigManager::instance()->HaveServerTime; },
            "cards and clock");
    }
    // Asks for the server's time again after moving the clock, then runs 1.5 seconds before the
    // caller looks. Negative hours go back: -24 is one day earlier.
    void PassHours(double hours) {
        engine::TimeService::Current().PassDays(hours / 24);
        DSystem::instance()->GetServerTimeOnly();
        Run(1.5f);
    }
    void EnterEventSpace(int form) {
        ConfigManager& tables = *ConfigManager::instance();
        // Gives the event's tables the text of the usual ones, so the same ids exist in both.
        const auto copy = [](VAzaveziru::ConfigSlotBase& own, const VAzaveziru::ConfigSlotBase& usual) {
            own.Replace(engine::Resources::Text(usual.Path()), usual.Path());
        };
        copy(tables.EST_configItem, tables.base_configItem);
        copy(tables.EST_ConfigCard, tables.Base_ConfigCard);
        copy(tables.EST_ConfigBoxDetail, tables.configBoxDetail);
        copy(tables.EST_ConfigBoxBaseStats, tables.configBoxBaseStats);
        // Reuses the running controller if there is one and adds one only when there is none.
        const auto event = EventShortTimeController::Instance ? EventShortTimeController::Instance
                                                              : Add<EventShortTimeController>();
        event->CurMyState = EventShortTimeController::MyState::InSpecialSpaceEvent;
        event->CurEvent.EventForm = form;
    }

    static CardSystemController& Cards() { return *CardSystemController::Instance(); }
    static int Copies() {
        int copies = 0;
        for (const auto& [id, info] : Cards().DicActiveCard()) copies += info.Quantity;
        return copies;
    }
};

}  // namespace Orvale::test
