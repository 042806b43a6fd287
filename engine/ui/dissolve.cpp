#include "engine/ui/dissolve.h"

#include "engine/device/screen.h"
#include "engine/motion/ease.h"
#include "engine/scene/cut.h"
#include "engine/time/clock.h"
#include "engine/ui/draw_scene.h"

namespace engine {
namespace {

constexpr float kDissolveSeconds = 0.25f;
/// Building a scene makes a long frame, which must not use up the dissolve.
constexpr float kLongestMeltSeconds = 1.f / 30;

bool IsUpright(Vec2 size)
{
    return size.x < size.y;
}

} // namespace

Dissolve::Dissolve(Painter& painter, Color background) : mPainter(painter), mBackground(background)
{
    Scene::AboutToCut().Add({this, &Dissolve::KeepPicture});
}

Dissolve::~Dissolve()
{
    Scene::AboutToCut().Remove({this, &Dissolve::KeepPicture});
}

void Dissolve::DrawOver(const Rect& screen)
{
    const Affine& view = mPainter.View();
    mPixels = screen.Size() * Vec2{std::abs(view.right.x), std::abs(view.up.y)};
    if (IsMelting() && IsUpright(mPicture->AsTexture()->Size()) != IsUpright(mPixels))
        mPicture.reset(); // the screen has turned
    if (IsMelting())
        mPainter.Quad(mPicture->AsTexture().get(), {}, screen, kWholeTexture,
                      {1, 1, 1, 1 - Eased(Ease::InOutSine, mAge / kDissolveSeconds)});
}

// An unfinished dissolve goes into the new picture, so a scene that lasts only a few frames hardly shows.
void Dissolve::KeepPicture()
{
    if (IsMelting() && mAge <= 0)
        return; // what goes on in this frame already changes the new picture
    if (mPixels.x < 1 || mPixels.y < 1 || IsUpright(mPixels) != IsUpright(CanvasSize()))
        return;
    const PixelSize size{int(mPixels.x), int(mPixels.y)};
    std::unique_ptr<Surface> picture = IsMelting() ? nullptr : std::move(mPicture);
    if (!picture || PixelSize{picture->Width(), picture->Height()} != size)
        picture = std::make_unique<Surface>(size.width, size.height);
    const Rect whole{{}, picture->AsTexture()->Size()};
    mPainter.Begin(*picture, mBackground);
    DrawScene(mPainter, whole);
    DrawOver(whole);
    mPainter.End();
    mPicture = std::move(picture);
    mAge = 0;
}

void Dissolve::Melt()
{
    mAge += std::min(Clock::RealFrameTime(), kLongestMeltSeconds);
}

bool Dissolve::IsMelting() const
{
    return mPicture && mAge < kDissolveSeconds;
}

} // namespace engine
