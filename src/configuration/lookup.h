#pragma once

#include "foundation/errors.h"
#include "foundation/format.h"

#include <algorithm>
#include <vector>

namespace kestrova::configuration {

/// Finds the first entry of a table whose `member` equals `key`. Null if there is none.
template <class Entry, class Record, class Member, class Key>
const Entry* Find(const std::vector<Entry>& table, Member Record::* member, const Key& key) {
    const auto found = std::ranges::find(table, key, member);
    return found == table.end() ? nullptr : &*found;
}

/// Like Find, but throws InvalidOperationError with `message` if there is no such entry. {0} in the message is replaced
/// by the key.
template <class Entry, class Record, class Member, class Key>
const Entry& Require(const std::vector<Entry>& table, Member Record::* member, const Key& key,
                     std::string_view message = {}) {
    if (const Entry* entry = Find(table, member, key)) return *entry;
    if (!message.empty()) throw InvalidOperationError(Format(message, key));
    throw InvalidOperationError(
        Format("The configuration has no {0} for {1}.", std::string_view(Entry::RecordName), key));
}

}  // namespace kestrova::configuration
