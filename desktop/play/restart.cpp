/*
 * Carries a playthrough over from one process to the next. Capture gathers the state, Execute puts
 * it as JSON into an environment variable and runs the same executable anew in place of this
 * process. There FromEarlierProcess reads it back, and Restore sets the clock, the unfinished play
 * and the secrets; folder and next step are left to the caller.
 */
#include "desktop/play/restart.h"

#include <cstring>

#include <unistd.h>

#include "desktop/play/player.h"
#include "engine/storage/json.h"
#include "engine/storage/secure_store.h"
#include "engine/time/clock.h"

namespace desk {
namespace {

constexpr char kRestartVariable[] = "ZELTO_RESTART";
constexpr const char* kSecrets[] = {"user-session", "user-deletions"};
constexpr int kMillisecondsOfRestart = 1000;

std::map<std::string, std::string> HeldSecrets()
{
    std::map<std::string, std::string> held;
    for (const char* key : kSecrets)
        if (const auto secret = engine::SecureStore::Get(key))
            held[key] = *secret;
    return held;
}

} // namespace

Restart Restart::Capture(const RunFolder& folder, size_t nextStep)
{
    // The values go by position, in the order of the fields; filmSheets, the last, keeps its 0.
    return {folder.Path(), folder.IsTemporary(),
            int(nextStep), engine::Clock::UtcMilliseconds() + kMillisecondsOfRestart,
            HeldSecrets(), Player::Get().unfinished};
}

void Restart::Execute(std::vector<std::string> arguments) const
{
    arguments.insert(arguments.begin(), "zelto");
    std::vector<char*> words;
    for (std::string& argument : arguments)
        words.push_back(argument.data());
    words.push_back(nullptr);

    setenv(kRestartVariable, engine::ToJson(*this).c_str(), true);
    // execv discards what stdio still buffers, and it returns only when it fails.
    std::fflush(nullptr);
    execv("/proc/self/exe", words.data());
    engine::Fail("The program cannot be started again: {}", std::strerror(errno));
}

std::optional<Restart> Restart::FromEarlierProcess()
{
    const char* text = std::getenv(kRestartVariable);
    if (!text)
        return std::nullopt;
    const auto restart = engine::FromJson<Restart>(text);
    // Only after the parsing, because text points into the environment.
    unsetenv(kRestartVariable);
    return restart;
}

void Restart::Restore() const
{
    engine::Clock::SetUtc(utcMilliseconds);
    Player::Get().unfinished = unfinished;
    for (const auto& [key, secret] : secrets)
        engine::SecureStore::Set(key, secret);
}

} // namespace desk
