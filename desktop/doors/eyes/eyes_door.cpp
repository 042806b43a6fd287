/*
 * Owns the table of a run and connects it with the vision library and the desk host. Opening the
 * door creates the table and lends it to the vision library, each frame lets vision take a step,
 * and closing takes the table back.
 */
#include "desktop/doors/eyes/eyes_door.h"

#include "desktop/app/door.h"
#include "desktop/host/desk_host.h"
#include "desktop/table/photograph.h"
#include "desktop/vision/zelto_host.h"
#include "engine/base/failure.h"
#include "engine/time/clock.h"

namespace desk {
namespace {

std::unique_ptr<Table> sTable;

// The layout is taken at once and the photograph made only when the returned function is called,
// so later moves on the table don't show in it.
DeskHost::Exposure Expose()
{
    return [layout = TheTable().Look()] { return ToBitmap(Photograph(layout)); };
}

void SetUpTable(const Run& run)
{
    sTable = std::make_unique<Table>(run.programFolder / "../packs");
    zeltohost_set_table(sTable.get());
    GetDeskHost().eyes = {.photograph = Expose, .feed = zeltohost_feed, .setPaused = zeltohost_set_paused};
}

void StepVision()
{
    zeltohost_step(engine::Clock::RealFrameTime(), engine::Clock::IsStepped());
}

void PutTableAway()
{
    // The library holds a bare pointer, so it must let go before the table is destroyed.
    zeltohost_set_table(nullptr);
    sTable.reset();
}

const Door kEyesDoor{"eyes", {.open = SetUpTable, .frame = StepVision, .close = PutTableAway}};

} // namespace

Table& TheTable()
{
    if (!sTable)
        engine::Fail("There is no table before the doors have opened");
    return *sTable;
}

engine::Bitmap CameraPicture()
{
    return Expose()();
}

engine::Bitmap ToBitmap(const Picture& picture)
{
    engine::Bitmap bitmap(picture.width, picture.height);
    picture.CopyRgba(&bitmap.pixels.data()->r);
    return bitmap;
}

} // namespace desk
