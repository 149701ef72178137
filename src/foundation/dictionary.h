#pragma once

#include "foundation/errors.h"

#include <initializer_list>
#include <utility>
#include <vector>

namespace kestrova {

/// A map that keeps its entries in insertion order. Finding a key is a linear search, so use it for a few hundred
/// entries at most.
template <class K, class V>
class Dictionary {
public:
    Dictionary() = default;
    Dictionary(std::initializer_list<std::pair<K, V>> entries) {
        for (const auto& [key, value] : entries) Add(key, value);
    }

    const V* Find(const K& key) const {
        for (const auto& entry : entries_)
            if (entry.first == key) return &entry.second;
        return nullptr;
    }
    V* Find(const K& key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
    bool Contains(const K& key) const { return Find(key) != nullptr; }
    const V& At(const K& key) const {
        if (const V* value = Find(key)) return *value;
        throw KeyNotFoundError("The given key was not present in the dictionary.");
    }

    /// Inserts an entry and returns its value. Throws ArgumentError if the key exists.
    V& Add(K key, V value = {}) {
        if (Contains(key)) throw ArgumentError("An item with the same key has already been added.", "key");
        return Append(std::move(key), std::move(value));
    }
    /// Add without the search: the caller knows that the key is new.
    V& Append(K key, V value = {}) { return entries_.emplace_back(std::move(key), std::move(value)).second; }
    V& operator[](const K& key) {
        V* value = Find(key);
        return value ? *value : Add(key);
    }
    bool Remove(const K& key) {
        return std::erase_if(entries_, [&](const auto& entry) { return entry.first == key; }) != 0;
    }

    void clear() { entries_.clear(); }
    bool empty() const { return entries_.empty(); }
    std::size_t size() const { return entries_.size(); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    std::vector<std::pair<K, V>> entries_;
};

}  // namespace kestrova
