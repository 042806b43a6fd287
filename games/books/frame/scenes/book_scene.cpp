/*
 * Finds and plays the voices of a book's pages, and opens the dialogs that lie below a game
 * scene's root. The template's members are defined here and built for the two frames named at the
 * end, so another frame needs its line both there and in the header.
 */
#include "games/books/frame/scenes/book_scene.h"

#include "foundation/analytics/event_tracker.h"
#include "games/books/frame/dialogs/clues_dialog.h"
#include "games/books/frame/dialogs/task_guide.h"

namespace Zelto::PictureBook {

StageWords::Speaking PlayDubAudioFromBook(const BookDataManager& books, const Ref<Component>& behaviour,
                                          const std::string& name, Action action, const std::string& pageId)
{
    const StageWords::Speaking speaking;
    // A voice that the book lacks ends as an empty path, just like an empty name, so both take the
    // same way below.
    const BookDataManager::Path path = name.empty()     ? std::nullopt
                                       : pageId.empty() ? books.GetResource(name)
                                                        : books.GetResource(pageId, name);
    BehaviourExtension::PlayDubAudioFromFile(behaviour, path.value_or(""),
                                             StageWords::EndOf(speaking, std::move(action)));
    return speaking;
}

template <class Frame>
void BookScene<Frame>::SendGameEventCount(std::string_view eventId) const
{
    EventTracker::SendEvent(eventId);
}

template <class Frame>
void BookScene<Frame>::ShowIpTaskGuide(std::vector<Chat> chats, Action doneCallback) const
{
    // The search includes hidden objects, since a dialog may be inactive until it is shown.
    this->object().template FindInTree<TaskGuide>(Hidden::Include)->Show(std::move(chats), doneCallback);
}

template <class Frame>
void BookScene<Frame>::ShowCluesDialog(Action doneCallback) const
{
    // Without a next page the dialog gets an empty id.
    this->object()
        .template FindInTree<CluesDialog>(Hidden::Include)
        ->Show(this->GetGameBookId(), Books().GetNextPageId().value_or(""), doneCallback);
}

template class BookScene<BaseGameScene>;
template class BookScene<BaseDrawGameScene>;

} // namespace Zelto::PictureBook
