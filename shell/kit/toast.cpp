/*
 * Shows a short notice on the canvas of a given object and hides it again after a while. Both
 * public calls take the same path: MakeToast finds or creates the object and puts the other kind
 * away, then ShowInternal sets the text and starts the countdown anew.
 */
#include "shell/kit/toast.h"

#include "foundation/behaviour/scene_object_generator.h"
#include "foundation/log/log.h"

namespace Zelto {

COMPONENT(Toast);
COMPONENT(AlertToast);

template <class Kind, class OtherKind>
Ref<Kind> AbstractToast::MakeToast(const Ref<Object>& owner, std::string_view templatePath, std::string_view error)
{
    const auto toast = SceneObjectGenerator::FindOrCreate<Kind>(owner, templatePath);
    if (!toast) {
        Log::E("{}", error);
        return {};
    }
    // Also from the toast: an owner that lies under no canvas has none above it to search.
    for (const Ref<Object>& start : {owner, Ref<Object>(toast->object())})
        if (const auto other = SceneObjectGenerator::FindInHierarchy<OtherKind>(start))
            other->SetActive(false);
    return toast;
}

void AbstractToast::ShowInternal(std::string text, int duration)
{
    // The object is reused, so an older countdown must not hide the new text: a 2000 ms notice
    // shown 1500 ms ago would take this one down after 500 ms.
    mAutoCloseTask.Stop();
    SetActive(true);
    mText->text = std::move(text);
    // Divided as a floating-point number: 1500 ms gives 1.5 seconds, where whole numbers would
    // give 1.
    mAutoCloseTask = After(duration / 1000.0, [this] { SetActive(false); });
}

Ref<Toast> Toast::Show(const Ref<Object>& owner, std::string text, int duration)
{
    const auto toast = MakeToast<Toast, AlertToast>(owner, "App/Prefabs/Components/Toast", "Failed to create Toast!");
    if (toast)
        toast->ShowInternal(std::move(text), duration);
    return toast;
}

Ref<AlertToast> AlertToast::Show(const Ref<Object>& owner, std::string text, int duration)
{
    const auto toast =
        MakeToast<AlertToast, Toast>(owner, "App/Prefabs/Components/AlertToast", "Failed to create AlertToast!");
    if (toast) {
        toast->ShowInternal(std::move(text), duration);
        // Measured after ShowInternal, since the width depends on the new text.
        Object& line = toast->mText->object();
        line.SetSize({toast->mText->PreferredWidth(), line.Size().y});
    }
    return toast;
}

} // namespace Zelto
