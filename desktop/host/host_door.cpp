/*
 * Owns the process's DeskHost and ties its life to the run: the door builds it and registers it
 * with Varnoki, has it deliver its messages in every frame, and takes it down at the end. The
 * verbs turn words of a playthrough into calls on it, and reach it through GetDeskHost, which
 * fails unless the door is open.
 */
#include "desktop/app/door.h"
#include "desktop/app/options.h"
#include "desktop/host/desk_host.h"
#include "desktop/play/verb.h"
#include "foundation/host/message_schemas.h"

namespace desk {
namespace {

std::optional<DeskHost> sDeskHost;

void OpenHostDoor(const Run& run)
{
    Varnoki::SetHost(&sDeskHost.emplace(run.folder / "host"));
}

void RunHost()
{
    sDeskHost->Deliver();
    sDeskHost->display.FollowWishToStayAwake();
}

void CloseHostDoor()
{
    // Unregistered before it is destroyed, so that Varnoki is not left with a pointer to a dead
    // host.
    Varnoki::SetHost(nullptr);
    sDeskHost.reset();
}

// Its name sorts first, so that what the other doors log has somewhere to go.
const Door kHostDoor{"app's host", {.open = OpenHostDoor, .frame = RunHost, .close = CloseHostDoor}};

Varnoki::Message TakeEnvelope(Words& words)
{
    // Read in a statement of its own, because C++ doesn't fix the order in which arguments are
    // evaluated: Rest could otherwise take the schema along with the text.
    std::string schema = words.Text();
    return Varnoki::Message(std::move(schema), words.Rest());
}

void SetCameraPermission(Words& words)
{
    // The place of the word in the list becomes the value of the enum, so both must keep the same
    // order: "ask" is 1, which is GrantedWhenAsked.
    GetDeskHost().permission = DeskHost::Permission(words.OneOf({"granted", "ask", "refused"}));
}

// Being Lasting, it is run again when Player::Play goes on from a later step, so the value is
// there after a restart as well.
const Verb kHostValue{"host value", "SCHEMA TEXT", "a start-up value, such as: app/channel 011", Verb::Lasting,
                      [](Words& words) { GetDeskHost().SetValue(TakeEnvelope(words)); }};

const Verb kHostDebug{"host debug", "", "switches the app's debug mode on", Verb::Lasting,
                      [](Words&) { GetDeskHost().SetValue(Varnoki::Message(Zelto::MessageSchemas::UNITY_DEBUG)); }};

// Send only queues the envelope; PassFrames then runs the frame in which the door delivers it. It
// fails while the app is paused.
const Verb kHostSends{"host sends", "SCHEMA [TEXT]", "one envelope, in the next frame", Verb::Move, [](Words& words) {
                          GetDeskHost().Send(TakeEnvelope(words));
                          PassFrames();
                      }};

const Verb kHostSendsRaw{"host sends raw", "TEXT", "any text in place of an envelope", Verb::Move, [](Words& words) {
                             GetDeskHost().SendRaw(words.Rest());
                             PassFrames();
                         }};

const Verb kPermission{"permission", "granted|ask|refused", "the camera's; with ask, the parent agrees when asked",
                       Verb::Lasting, SetCameraPermission};

const Verb kCamera{
    "camera", "there|away|forgetful",
    "while it is away no picture reaches the app; a forgetful one is away, too, and then doesn't take the "
    "photo that it was asked for meanwhile",
    Verb::Lasting, [](Words& words) {
        // As with Permission, the order of these words must be that of CameraState.
        GetDeskHost().SetCamera(DeskHost::CameraState(words.OneOf({"there", "away", "forgetful"})));
    }};

const Verb kScreenSize{"screen", "WxH", "the tablet's screen in pixels, as it is held", Verb::Lasting,
                       [](Words& words) { GetDeskHost().display.Hold(ParseScreenSize(words.Text())); }};

const Verb kDpi{"dpi", "N", "the screen's dots per inch; 200 unless said", Verb::Lasting,
                [](Words& words) { GetDeskHost().display.SetDpi(float(words.Number())); }};

const Verb kTurnTablet{"turn tablet", "", "a quarter turn, which the screen follows if the app lets it", Verb::Move,
                       [](Words&) { GetDeskHost().display.Turn(); }};

} // namespace

DeskHost& GetDeskHost()
{
    if (!sDeskHost)
        engine::Fail("The host's door is not open");
    return *sDeskHost;
}

} // namespace desk
