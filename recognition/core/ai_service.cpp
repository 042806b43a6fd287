#include "recognition/core/ai_service.h"

#include "engine/storage/files.h"
#include "engine/storage/folders.h"
#include "foundation/log/log.h"
#include "foundation/saves/player_save_data_manager.h"
#include "foundation/threads/multi_thread_manager.h"

namespace Zelto {

void AiService::AttachToMainThread(std::function<void()> action)
{
    MultiThreadManager::RunOnMainThread(std::move(action));
}

std::string BaseDrawService::SaveImage(const uint8_t* pointer, int32_t bytes, const std::string& name)
{
    try {
        const std::string path = DataFolder() + "/tmp/" + name;
        WriteFile(path, {reinterpret_cast<const char*>(pointer), size_t(bytes)});
        return path;
    } catch (const std::exception& failure) {
        Log::E("Failed to save the image {}: {}", name, failure.what());
        return {};
    }
}

void BaseDrawService::DeleteImages()
{
    const std::string saves = PlayerSaveDataManager::GetInstance().AllTexts();
    for (const std::string& file : ListFiles(DataFolder() + "/tmp"))
        if (saves.find(FileNameOf(file)) == saves.npos)
            Guarded([&] { DeletePath(file); });
}

} // namespace Zelto
