#pragma once

#include <iterator>

#include "engine/base/failure.h"

namespace Zelto {

/// For the lists of a pack, which may be shorter than the game expects: an empty value beyond their end.
template <class List>
typename List::value_type EntryOrEmpty(const List& list, long long index)
{
    return index >= 0 && index < std::ssize(list) ? list[index] : typename List::value_type();
}

/// For the lists of a save: what is missing is added with its defaults. Fails for an index below 0.
template <class List>
typename List::value_type& EntryOrAdded(List& list, long long index)
{
    if (index >= std::ssize(list))
        list.resize(index + 1);
    return engine::At(list, index);
}

} // namespace Zelto
