#include <algorithm>
#include <filesystem>
#include <thread>

#include "desktop/doors/backend/local_backend.h"
#include "engine/base/random.h"
#include "engine/codec/md5.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/time/clock.h"
#include "engine/time/frame.h"
#include "tests/bench/bench.h"
#include "tests/support/download_client.h"
#include "tests/support/recording_host.h"
#include "tests/support/temporary_folders.h"

// Downloads, checks and unpacks a pack of 100 MB, in turns with curl, md5sum and unzip on the same file.

namespace bench {
namespace {

using namespace engine;

constexpr int kPackFiles = 500;
constexpr size_t kPackFileBytes = 222'000; // deflated to 200 kB
constexpr int kPackRounds = 5;

void RunShell(const std::string& command)
{
    if (std::system(command.c_str()) != 0)
        Fail("This failed: {}", command);
}

/// Noise that deflates by a tenth, so that every entry really has to be inflated.
void MakeLargePack(const std::string& folder, const std::string& zip)
{
    RandomStream random;
    std::string bytes(kPackFileBytes, 0);
    for (int file = 0; file < Amount(kPackFiles); ++file) {
        std::ranges::generate(bytes, [&] { return char(random.Bits() % 144); });
        AppendToFile(fmt::format("{}/{}{}.png", folder, file ? fmt::format("{}/", file % 20) : "", file), bytes);
    }
    MakeFolder(FolderOf(zip));
    RunShell(fmt::format("cd '{}' && zip -q1r '{}' .", folder, zip));
    DeletePath(folder);
}

/// "VmRSS" is what is resident now, "VmHWM" the most that ever was.
double ResidentMegabytes(const std::string& name)
{
    const std::string status = ReadFile("/proc/self/status");
    return std::stod(status.substr(status.find(name + ":") + name.size() + 1)) / 1024;
}

/// Returns the most main-thread time that one frame took; the first frame includes the call that starts it all.
double InstallPack(const std::string& md5)
{
    const Ref<DownloadClient> page = DownloadClient::Make();
    double worst = 0, began = ThreadMilliseconds();
    page->Submit("book", "large.zip", md5);
    for (auto next = std::chrono::steady_clock::now(); page->outcome.empty(); began = ThreadMilliseconds()) {
        RunFrame();
        worst = std::max(worst, ThreadMilliseconds() - began);
        std::this_thread::sleep_until(next += std::chrono::microseconds(1'000'000 / 60));
    }
    if (page->outcome != "new")
        Fail("The pack was not fetched: {}", page->outcome);
    return worst;
}

void MeasurePack(const Arguments&)
{
    const TemporaryFolders folders;
    const std::filesystem::path folder = folders.Root();
    MakeLargePack(folder / "source", folder / "packs/large.zip");
    const std::string md5 = Md5HexOfFile(folder / "packs/large.zip");

    const RecordingHost host;
    const desk::LocalBackend backend({.folder = folder / "backend", .packs = folder / "packs"});
    const std::string tools = fmt::format(
        "cd '{}' && curl -sSf --noproxy '*' --cacert '{}' --connect-to ::127.0.0.1:{} -o pack '{}/packs/large.zip' && "
        "md5sum pack >sum && unzip -q pack -d unpacked",
        folders.Root() + "/tools", backend.CertificateFile(), backend.Port(), Zelto::HostResolver::Get().GetHost());
    Clock::FollowWall();

    const double memoryBefore = ResidentMegabytes("VmRSS");
    double worstFrame = 0;
    std::vector<double> ratios;
    for (int round = 0; round < Amount(kPackRounds); ++round) {
        MakeFolder(folder / "tools");
        double began = WallSeconds();
        RunShell(tools);
        const double toolSeconds = WallSeconds() - began;
        DeletePath(folder / "tools");

        began = WallSeconds();
        worstFrame = std::max(worstFrame, InstallPack(md5));
        ratios.push_back((WallSeconds() - began) / toolSeconds);
        DeletePath(DownloadClient::Folder());
        Preferences::DeleteAll();
    }
    Scene::Clear();

    std::ranges::sort(ratios);
    Report("pack_ratio", ratios[ratios.size() / 2], "x");
    Report("pack_memory_mb", ResidentMegabytes("VmHWM") - memoryBefore, "MB");
    Report("pack_frame_ms", worstFrame, "ms");
}

const Benchmark kPack("pack", MeasurePack);

} // namespace
} // namespace bench
