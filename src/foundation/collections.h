#pragma once

#include "foundation/assert_utils.h"
#include "foundation/money.h"
#include "foundation/random.h"

#include <functional>
#include <map>
#include <numeric>
#include <optional>
#include <vector>

namespace kestrova {

/// Chooses an element at random, all with the same probability. Empty if the list is empty.
template <class T>
std::optional<T> SelectRandom(const std::vector<T>& collection, Random& random) {
    if (collection.empty()) return {};
    return collection[std::size_t(random.Range(0, int(collection.size())))];
}

/// Chooses `count` different elements at random, in random order. A list with at most `count` elements is returned
/// unchanged.
template <class T>
std::vector<T> SelectRandom(const std::vector<T>& collection, Random& random, int count) {
    AssertUtils::IsValidArg(count >= 0, "count");
    const int size = int(collection.size());
    if (count >= size) return collection;
    std::vector<int> indices;
    std::vector<T> selected;
    while (int(indices.size()) < count) {
        const int index = random.Range(0, size);
        if (std::ranges::count(indices, index)) continue;
        indices.push_back(index);
        selected.push_back(collection[std::size_t(index)]);
    }
    return selected;
}

/// Chooses an element at random, with a probability in proportion to its weight. Null if all weights are 0.
template <class T, class Weight>
const T* SelectWeightedRandom(const std::vector<T>& collection, Weight weightSelector, Random& random) {
    int total = 0;
    for (const T& each : collection) total += weightSelector(each);
    int draw = random.Range(0, total);
    for (const T& each : collection) {
        const int weight = weightSelector(each);
        if (draw < weight) return &each;
        draw -= weight;
    }
    return nullptr;
}

/// Shuffles a copy of the list.
template <class T>
std::vector<T> Shuffle(std::vector<T> collection, Random& random) {
    for (int k = int(collection.size()); k > 1; --k)
        std::swap(collection[std::size_t(k - 1)], collection[std::size_t(random.Range(0, k))]);
    return collection;
}

/// The index of the first element that matches, or -1.
template <class Items, class Predicate>
int FindIndex(const Items& items, Predicate predicate) {
    const auto found = std::ranges::find_if(items, predicate);
    return found == std::ranges::end(items) ? -1
                                            : int(std::ranges::distance(std::ranges::begin(items), found));
}

template <class Items, class Selector = std::identity>
Money Sum(const Items& items, Selector selector = {}) {
    Money sum;
    for (const auto& item : items) sum = sum + std::invoke(selector, item);
    return sum;
}

/// Whether both lists have the same elements, in any order. Duplicates count.
template <class T>
bool IsSameSet(const std::vector<T>& source, const std::vector<T>& match) {
    return std::ranges::is_permutation(source, match);
}

/// The first `count` elements. Throws ArgumentError if the list is shorter.
template <class T>
std::vector<T> TrimEnd(std::vector<T> list, std::size_t count) {
    if (list.size() < count)
        throw ArgumentError(
            Format("Cannot trim list. Source elements count {0} is less then specified desired count {1}",
                   list.size(), count));
    list.resize(count);
    return list;
}

/// Appends default values until the list has `count` elements. Throws ArgumentError if it already has more.
template <class T>
void IncreaseCount(std::vector<T>& list, std::size_t count) {
    if (list.size() > count)
        throw ArgumentError(
            Format("Cannot extend list. Source elements count {0} is bigger then specified desired count {1}",
                   list.size(), count));
    list.resize(count);
}

namespace ListUtils {
/// Finds `element` in a sorted list, or else the next larger one. Throws InvalidOperationError if all are smaller.
template <class T, class Less = std::less<T>>
const T& SearchExactOrLarger(const std::vector<T>& list, const T& element, const std::string& type,
                             Less less = {}) {
    const auto found = std::ranges::lower_bound(list, element, less);
    if (found == list.end())
        throw InvalidOperationError("Could not find exact or larger element in the list of " + type +
                                    " instances");
    return *found;
}
}  // namespace ListUtils

}  // namespace kestrova
