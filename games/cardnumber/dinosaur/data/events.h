#pragma once

#include "games/kit/events/event_bus.h"

namespace Zelto::CardNumber {

/// With the argument that each carries.
enum class InternalEvt
{
    CMD_OPEN_CARD_SERVICE = 1, ///< Nothing, or the recognition mode.
    CMD_CLOSE_CARD_SERVICE = 2,
    CMD_ONCARD = 3,              ///< std::string: each number that was read, followed by "_".
    CMD_QUESTION_ICE = 6,        ///< std::vector<Ice>
    CMD_ELIMINATE_START = 11,    ///< int: the right value.
    CMD_CLEAR_ALL_OBSTACLE = 12, ///< Nothing: all ice breaks. false: it is only forgotten.
    CMD_CALL_LIGHTNING = 13,     ///< Obstacles, at least one.
    CMD_SETTLEMENT_SHOW = 20,    ///< Vec3: where the dinosaur stands.
    CMD_GAME_OVER = 21,
    CMD_TIPSUI_SHOW = 40, ///< int: the target number.
    CMD_TIPSUI_HIDE = 41,
    CMD_REFRESH_QUESTION = 42, ///< Nothing: a new operand. true: the last one.
    CMD_MOVE_QUESTION = 43,    ///< float: where the bar goes.
    CMD_HIDE_QUESTION = 44,
    CMD_SHOW_SETTING = 45,
    CMD_SHOW_PAUSE = 46,
    CMD_SHAKE_SCREEN = 60,
    CMD_MOVE_SCREEN = 61,
    CMD_FIRST_TIPSUI_SHOW = 62,
    CMD_FIRST_GUIDE_SHOW = 63,
    CMD_FIRST_COLLECT_TO_MAP = 64,
    CMD_STOP_PROGRESS = 70,
    SLEEP_DRAGON_ANIMAL = 71,
    UNSLEEP_DRAGON_ANIMAL = 72,
    CMD_AUDIOTIPS_SHOW = 73, ///< int: the target number.
    CMD_STOP_RESULTAUDIO = 74,
    CMD_MAP_DRAGON_COLLIDER_CAR = 201, ///< Ref<Object>: the dinosaur.
};

struct EventManager : EventBus<EventManager>
{
};

} // namespace Zelto::CardNumber
