// What the line under the table says before any game runs.

#include "desktop/doors/games/game.h"
#include "shell/home/home_scene.h"
#include "shell/login/login_scene.h"
#include "shell/start/permission_scene.h"

namespace desk {
namespace {

Wish WishOfConsent(Zelto::PermissionScene&)
{
    return CanTap("Agree") ? Wish::Nothing("On the tablet the mouse is a finger. Agree with the yellow button")
                           : Wish();
}

Wish WishOfLogin(Zelto::LoginScene&)
{
    if (CanTap("PhonePage/Skip"))
        return Wish::Nothing("Log in with a number such as 13800000000, or skip that with the violet button");
    if (CanTap("AdvicePage/Skip"))
        return Wish::Nothing("The violet button goes on without an account");
    return CanTap("CodeInput") ? Wish::Nothing("The code is printed on the terminal") : Wish();
}

Wish WishOfHome(Zelto::HomeScene&)
{
    if (IsShown("SpaceSkele"))
        return Wish::Nothing("Watch and listen: the welcome takes about 17 seconds, and then the planets come");
    if (IsShown("InstallBracketPage") || IsShown("AdjustReflectorPage"))
        return Wish::Nothing("This guide sets up stand and mirror. Here both are in place, so just go on");
    return CanTap("StartGameBtn") ? Wish::Nothing("Choose a planet with the arrows, and enter it with the big button")
                                  : Wish();
}

const Game kConsentScene{WishOfConsent}, kLoginScene{WishOfLogin}, kHomeScreen{WishOfHome};

} // namespace
} // namespace desk
