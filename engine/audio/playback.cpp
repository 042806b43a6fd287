/*
 * Plays clips through SDL_mixer without making the caller wait. Each Playback call becomes an
 * order that TellMixer puts in MixerThread's queue. That thread carries out the orders on its
 * Mixer in the order they were sent, so a Start comes before the SetVolume or End of the same
 * number. Nothing is reported back. SDL's audio callback runs on yet another thread and meets the
 * Mixer in the atomic gains. Without a SoundDevice the orders are dropped.
 */
#include "engine/audio/playback.h"

#include "engine/base/log.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <span>
#include <thread>

#include <SDL.h>
#include <SDL_mixer.h>

namespace engine {
namespace {

constexpr int kOutputRate = 44100;
constexpr int kOutputBufferSamples = 1024;
constexpr float kStreamedFromSeconds = 15;
/// Lengths come from outside, and a second that is not streamed takes 176 KB.
constexpr float kLongestUnstreamedSeconds = 300;

/// The loudness of a channel. It glides to where it is set, because a jump clicks.
struct Gain
{
    // The samples of both ears alternate, so going from 0 to 1 takes 2048 of them, 1024 an ear, or
    // about 23 ms.
    static constexpr float kStep = 1.f / 2048; ///< A sample, of either ear.

    std::atomic<float> aim, now;

    void Apply(std::span<std::int16_t> samples)
    {
        const float end = aim;
        float gain = now;
        for (std::int16_t& sample : samples) {
            // The clamp lands exactly on the aim in the last step, which lets HasFaded compare
            // with 0.
            gain = std::clamp(end, gain - kStep, gain + kStep);
            sample = std::int16_t(float(sample) * gain);
        }
        now = gain;
    }
};

/// The same for the sound that the mixer streams. No effect reaches that one, so it glides in steps, one a buffer.
struct StreamGain
{
    // From 128 to 0 takes 32 buffers of 1024 samples, about 0.74 seconds.
    static constexpr int kStep = 4; ///< Of MIX_MAX_VOLUME.

    static void Apply(void* gain, Uint8*, int)
    {
        const int end = static_cast<StreamGain*>(gain)->aim, now = Now();
        if (now != end)
            Mix_VolumeMusic(std::clamp(end, now - kStep, now + kStep));
    }
    static int Now() { return Mix_VolumeMusic(-1); }

    std::atomic<int> aim;
};

/// The device's side of all playbacks, by their numbers.
class Mixer
{
public:
    Mixer() : mIsOpen(Mix_OpenAudio(kOutputRate, AUDIO_S16SYS, 2, kOutputBufferSamples) == 0)
    {
        if (!mIsOpen)
            LogWarning("There is no sound: {}", Mix_GetError());
        Mix_SetPostMix(StreamGain::Apply, &mStreamGain);
    }

    ~Mixer()
    {
        // Must come before closing: left to the destruction of the members, the sounds would be
        // freed only after the mixer is closed.
        mSounds.clear();
        if (mIsOpen)
            Mix_CloseAudio();
        Mix_Quit();
    }

    void Start(int number, const AudioClip& clip, float volume, bool loops)
    {
        if (!mIsOpen)
            return;
        const bool isLong = clip.Length() >= kStreamedFromSeconds;
        std::erase_if(mSounds, [=](const auto& entry) {
            const Sound& old = entry.second;
            return old.HasFaded() || (isLong && old.isEnding && old.music); // Two can't be streamed at once.
        });
        Sound sound{clip.bytes};
        const auto open = [&] { return SDL_RWFromConstMem(clip.bytes->data(), int(clip.bytes->size())); };
        // A clip of 60 seconds is streamed if the stream is free, and otherwise decoded whole, to
        // about 10.6 MB. One of 400 seconds can only be streamed, so while another sound holds the
        // stream it stays silent, with a warning.
        if (isLong && !IsTaken(kStream)) {
            sound.music.reset(Mix_LoadMUS_RW(open(), true));
        } else if (clip.Length() <= kLongestUnstreamedSeconds) {
            sound.chunk.reset(Mix_LoadWAV_RW(open(), true));
            for (sound.channel = 0; IsTaken(sound.channel);)
                ++sound.channel;
        }
        if (!sound.music && !sound.chunk)
            return LogWarning("The clip \"{}\" cannot be decoded, or is too long", clip.name);

        const Sound& started = mSounds[number] = std::move(sound);
        if (started.channel >= Mix_AllocateChannels(-1))
            Mix_AllocateChannels(started.channel + 1);
        SetVolume(number, volume);
        if (started.music) {
            Mix_VolumeMusic(mStreamGain.aim);
            Mix_PlayMusic(started.music.get(), loops ? -1 : 0);
        } else {
            // Starts at the aim, or the sound would glide up from 0.
            started.gain->now = volume;
            const auto apply = [](int, void* samples, int bytes, void* gain) {
                static_cast<Gain*>(gain)->Apply({static_cast<std::int16_t*>(samples), bytes / sizeof(std::int16_t)});
            };
            // An earlier sound on this channel may have left an effect whose Gain has since been
            // freed.
            Mix_UnregisterAllEffects(started.channel);
            Mix_RegisterEffect(started.channel, apply, nullptr, started.gain.get());
            Mix_PlayChannel(started.channel, started.chunk.get(), loops ? -1 : 0);
        }
        // A sound started while the device is suspended has to be held too.
        PauseOrResume(started);
    }

    void SetVolume(int number, float volume)
    {
        const auto found = mSounds.find(number);
        if (found == mSounds.end())
            return;
        if (found->second.music)
            mStreamGain.aim = int(std::lround(volume * MIX_MAX_VOLUME));
        else
            found->second.gain->aim = volume;
    }

    void SetPaused(int number, bool paused)
    {
        if (const auto found = mSounds.find(number); found != mSounds.end()) {
            found->second.isPaused = paused;
            PauseOrResume(found->second);
        }
    }

    void SetSuspended(bool suspended)
    {
        // Kept apart from each sound's own pause, so that lifting one leaves the other in force.
        mIsSuspended = suspended;
        for (const auto& [number, sound] : mSounds)
            PauseOrResume(sound);
    }

    /// Freeing a sound halts it. One that is heard fades first, and is freed when the next one starts.
    void End(int number)
    {
        const auto found = mSounds.find(number);
        if (found == mSounds.end())
            return;
        Sound& sound = found->second;
        SetVolume(number, 0);
        sound.isEnding = true;
        // A held sound is not mixed, so its fade would never move on; it is freed at once.
        // HasFaded needs isEnding to be set first.
        if (sound.isPaused || mIsSuspended || sound.HasFaded())
            mSounds.erase(found);
    }

private:
    static constexpr int kStream = -1; ///< The mixer streams one sound at a time, on no channel.

    struct Sound
    {
        // Members are destroyed from the last up: chunk and music stop first, while the gain that
        // the effect uses and the bytes that the music reads still exist.
        std::shared_ptr<const std::string> bytes;
        std::unique_ptr<Gain> gain = std::make_unique<Gain>();
        std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music{nullptr, Mix_FreeMusic};
        std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk{nullptr, Mix_FreeChunk};
        int channel = kStream;
        bool isPaused = false, isEnding = false;

        bool HasFaded() const
        {
            // A sound that ran out by itself counts as faded as well.
            return isEnding &&
                   (music ? StreamGain::Now() == 0 || !Mix_PlayingMusic() : gain->now == 0 || !Mix_Playing(channel));
        }
    };

    void PauseOrResume(const Sound& sound) const
    {
        if (sound.isPaused || mIsSuspended)
            sound.music ? Mix_PauseMusic() : Mix_Pause(sound.channel);
        else
            sound.music ? Mix_ResumeMusic() : Mix_Resume(sound.channel);
    }

    bool IsTaken(int channel) const
    {
        return std::ranges::any_of(mSounds, [&](const auto& sound) { return sound.second.channel == channel; });
    }

    bool mIsOpen;
    StreamGain mStreamGain;
    bool mIsSuspended = false;
    std::map<int, Sound> mSounds;
};

/// Opening the device and decoding a voice each take longer than a frame, so the mixer has a thread of its own.
class MixerThread
{
public:
    using Order = std::function<void(Mixer&)>;

    void Send(Order order)
    {
        const std::lock_guard lock(mMutex);
        mOrders.push_back(std::move(order));
        mHasOrders.notify_one();
    }

private:
    void Serve(std::stop_token stop)
    {
        Mixer mixer;
        // When a stop is requested, wait still returns true while orders are left, so those sent
        // before the end are carried out.
        for (std::unique_lock lock(mMutex); mHasOrders.wait(lock, stop, [this] { return !mOrders.empty(); });
             lock.lock()) {
            // Takes the whole queue and then lets go of the lock, so Send does not wait while a
            // clip is decoded.
            const std::deque<Order> orders = std::exchange(mOrders, {});
            lock.unlock();
            for (const Order& order : orders)
                order(mixer);
        }
    }

    std::mutex mMutex;
    std::condition_variable_any mHasOrders;
    std::deque<Order> mOrders;
    // Declared last, so the thread starts after the queue and its lock exist, and is joined before
    // they go.
    std::jthread mThread{[this](std::stop_token stop) {
        Serve(stop);
        // SDL did not make this thread, so it has to be told to free what it keeps for it.
        SDL_TLSCleanup();
    }};
};

// Read and changed without a lock, as is the counter below, so the device and all playbacks belong
// on one thread.
MixerThread* sMixerThread = nullptr;
int sPlaybacksStarted = 0;

void TellMixer(MixerThread::Order order)
{
    if (sMixerThread)
        sMixerThread->Send(std::move(order));
}

} // namespace

SoundDevice::SoundDevice()
{
    // SDL's subsystems may only be started from one thread.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        sMixerThread = new MixerThread;
    else
        LogWarning("There is no sound: {}", SDL_GetError());
}

SoundDevice::~SoundDevice()
{
    if (!sMixerThread)
        return;
    // Deleting joins the thread, which closes the mixer; only then may SDL's audio be shut down.
    delete std::exchange(sMixerThread, nullptr);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool SoundDevice::Exists()
{
    return sMixerThread;
}

void SoundDevice::SetSuspended(bool suspended)
{
    if (std::exchange(mIsSuspended, suspended) != suspended)
        TellMixer([=](Mixer& mixer) { mixer.SetSuspended(suspended); });
}

Playback::Playback(const AudioClip& clip, float volume, bool loops) : mNumber(++sPlaybacksStarted), mLoops(loops)
{
    // The order runs later, perhaps after this object is gone. So it takes the number by value
    // instead of this, and a copy of the clip, which shares the encoded bytes.
    TellMixer([=, number = mNumber](Mixer& mixer) { mixer.Start(number, clip, volume, loops); });
}

Playback::~Playback()
{
    TellMixer([number = mNumber](Mixer& mixer) { mixer.End(number); });
}

void Playback::SetVolume(float volume)
{
    TellMixer([=, number = mNumber](Mixer& mixer) { mixer.SetVolume(number, volume); });
}

void Playback::SetPaused(bool paused)
{
    TellMixer([=, number = mNumber](Mixer& mixer) { mixer.SetPaused(number, paused); });
}

} // namespace engine
