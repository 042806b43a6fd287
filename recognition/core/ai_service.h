#pragma once

#include <functional>
#include <string>

#include "engine/base/callback.h"
#include "foundation/prelude.h"
#include "recognition/native/zelto.h"

/// Gives a service one list of handlers: HANDLER_LIST(OnX, int) makes the handler type OnX, AddOnX, RemoveOnX and the
/// list sOnX. Lists belong to the main thread; Event says how they behave.
#define HANDLER_LIST(Name, ...)                                                                                        \
protected:                                                                                                             \
    static inline constinit Event<__VA_ARGS__> s##Name;                                                                \
                                                                                                                       \
public:                                                                                                                \
    using Name = Callback<__VA_ARGS__>;                                                                                \
    static void Add##Name(Name handler)                                                                                \
    {                                                                                                                  \
        s##Name.Add(std::move(handler));                                                                               \
    }                                                                                                                  \
    static void Remove##Name(const Name& handler)                                                                      \
    {                                                                                                                  \
        s##Name.Remove(handler);                                                                                       \
    }

namespace Zelto {

/// One recogniser of the vision library. The library's callbacks carry no context, so a service is all static; the one
/// instance, which AiCore makes, installs its tables and tells what the host must feed it.
class AiService
{
public:
    virtual ~AiService() = default;

    /// A mask of ServiceBits.
    virtual int64_t GetMode() const = 0;
    /// Whether a request is fed one frame, rather than all frames from then on.
    virtual bool IsOneshot() const = 0;
    /// For a request of one frame.
    virtual int64_t GetBit() const { return GetMode(); }
    /// None has come for long. False if it is to be asked for until it comes.
    virtual bool GiveUp() { return false; }

    static void AttachToMainThread(std::function<void()> action);

    /// Any thread. Those who are in the list when the main thread comes to it get the values.
    template <class... Args, class... Values>
    static void Post(const Event<Args...>& handlers, Values... values)
    {
        AttachToMainThread([&handlers, ... values = std::move(values)] { handlers.Send(values...); });
    }
};

/// A service whose detections start, bring a result or a failure, and finish.
class BaseBackendService : public AiService
{
};

class BaseBookService : public BaseBackendService
{
public:
    bool IsOneshot() const override { return true; }
};

class BaseDrawService : public BaseBackendService
{
public:
    bool IsOneshot() const override { return true; }

    /// Any thread. Writes into "tmp" of the data folder and returns the path; an empty one if that can't be done.
    static std::string SaveImage(const uint8_t* pointer, int32_t bytes, const std::string& name = "temp.png");
    /// All but those that a save refers to: the albums show them. For when no game has any on the screen.
    static void DeleteImages();
};

} // namespace Zelto
