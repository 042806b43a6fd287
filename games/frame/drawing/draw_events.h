#pragma once

#include "games/kit/events/event_bus.h"

/// The events of both drawing packs, with the argument of each that has one.
enum class InternalEvt
{
    CMD_IP_CHANGE_STATE = 0, ///< std::array<int, 2>: the mascot's state code, and whether it loops
    CMD_IP_WALK = 1,         ///< Vec2: the local position to walk to
    CMD_IP_STATE = 2,
    CMD_LOADED_SKELETON = 3,
    CMD_INITIAL_FINISH = 4,
    CMD_BG_MOVE = 10,
    CMD_BG_BTN_PRESS = 11,     ///< GameType
    CMD_BG_TOILET_SHOW = 12,   ///< GameQuestion
    CMD_BG_TOILET_CHANGE = 13, ///< std::string: an image file
    CMD_BG_SHOWER_SHOW = 14,
    CMD_BG_SHOWER_STOP = 15,
    CMD_BG_BTN_PRESS_FOUR_SHOT = 16,
    CMD_BG_TOILET_ON_OFF_TWICE = 17,
    CMD_BG_SHOWER_CHANGE = 18,
    CMD_VEDIO_SHOW = 20, ///< GameQuestion
    CMD_VEDIO_HIDE = 21,
    CMD_COUNTDOWN_SHOW = 30,
    CMD_GAME_VIEW_WAIT_FOR_TAKE_PHOTO = 62,
    CMD_GAME_VIEW_TAKE_PHOTO_COMPLETE = 63, ///< std::string: the file of the drawing
    CMD_GAME_VIEW_TAKE_PHOTO = 64,
    CMD_GAME_VIEW_EXIT = 65,
    CMD_GAME_VIEW_PLAY_AGAIN = 66,
    CMD_TIPS_SHOW = 80, ///< std::string: the file of the drawing
    CMD_TIPS_HIDE = 81,
    CMD_RESULT_SHOW = 100, ///< Vec3, or nothing: the centre of the closing mask
    CMD_SHAKE_SCREEN = 200,
    CMD_IP_PAUSE = 201,
    CMD_IP_RESUM = 202,
};

namespace Zelto::Draw {

struct EventManager : EventBus<EventManager>
{
};

/// One story page. The values are not in page order.
enum class GameType
{
    // The first pack.
    CLOSESTOOL,
    SHOWER,
    Fruit1,
    Fruit2,
    Penguin,
    Food_Pancake,
    Food_Pizza1,
    Food_Pizza2,
    Castle1,
    Castle2,
    Game_Electric_Toy,
    Game_Treasure_Hunter1,
    Game_Treasure_Hunter2,
    Game_Spring_Festival1,
    Game_Spring_Festival2,
    Sport_Fly_Kite,
    Sport_Boomerang,
    Sport_Surfing,
    Sport_Near_Tree,
    Traffic_Cross_River1,
    Traffic_Cross_River2,
    Traffic_Fly_Sky,
    Traffic_Train_trip,

    // The cartoon pack.
    MvpRENK_1 = 23,
    MvpRENK_2,
    MvpRENK_3,
    PickStar_1,
    PickStar_2,
    PickStar_3,
    Aerocraft_1,
    Moon_1,
    Moon_2,
    CleanRobot_1,
    CleanRobot_2,
    SoleSlippery_1,
    SoleSlippery_2,
    SerectWeapon_1,
    SerectWeapon_2,
    VertigoCamera_1,
    VertigoCamera_2,
    Magic_1,
    Magic_2,
    SleepingFruit_1,
    SleepingFruit_2,
    VertigoStar_1,
    VertigoStar_2,
    GlovesView_1,
    GlovesView_2,
    FierceBeast_1,
    FierceBeast_2,
    Stilts_1,
    AwkwardRustFox_1,
    AwkwardRustFox_2,
    Postman_1,
    Postman_2,
    Postman_3,
};

struct GameQuestion
{
    GameType gameType{};
    int questionId = 0; ///< The page's variant, from 0.
};

} // namespace Zelto::Draw
