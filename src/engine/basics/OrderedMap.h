// A map that keeps its entries in the order in which they came.
#pragma once

#include <cstddef>
#include <initializer_list>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// Used like a std::map. Don't change the keys while walking over the entries.
template <class Key, class Value>
class OrderedMap {
 public:
  using key_type = Key;
  using mapped_type = Value;
  using value_type = std::pair<Key, Value>;
  using iterator = typename std::vector<value_type>::iterator;
  using const_iterator = typename std::vector<value_type>::const_iterator;

  OrderedMap() = default;
  // A repeated key keeps its first place and takes the last value: b=1, a=2, b=4 becomes b=4, a=2.
  OrderedMap(std::initializer_list<value_type> entries) {
    for (const auto& [key, value] : entries) (*this)[key] = value;
  }

  // A missing key is added at the end with a default value. That may move the entries in memory,
  // so references and iterators from before must not be used after it.
  Value& operator[](const Key& key) {
    // The size before adding is the index that the new entry will get. For a known key nothing
    // changes, and its old index comes back.
    auto [place, isNew] = _places.try_emplace(key, _entries.size());
    if (isNew) _entries.emplace_back(key, Value());
    return _entries[place->second].second;
  }
  Value& at(const Key& key) { return Existing(*this, key)->second; }
  const Value& at(const Key& key) const { return Existing(*this, key)->second; }

  iterator find(const Key& key) { return Find(*this, key); }
  const_iterator find(const Key& key) const { return Find(*this, key); }
  bool contains(const Key& key) const { return _places.contains(key); }

  std::size_t erase(const Key& key) {
    auto found = find(key);
    if (found == end()) return 0;
    erase(found);
    return 1;
  }
  iterator erase(iterator entry) {
    // This comes first, while the entry still holds its key.
    _places.erase(entry->first);
    auto next = _entries.erase(entry);
    // The later entries have moved up by one: after erasing index 1 of four, 2 and 3 become 1 and
    // 2. So erasing near the front of a large map is slow.
    for (auto each = next; each != end(); ++each) --_places[each->first];
    // A loop that erases as it walks must go on from here, since the old iterator is no longer
    // valid.
    return next;
  }
  void clear() {
    _entries.clear();
    _places.clear();
  }

  iterator begin() { return _entries.begin(); }
  iterator end() { return _entries.end(); }
  const_iterator begin() const { return _entries.begin(); }
  const_iterator end() const { return _entries.end(); }
  // As with a vector, front and back need at least one entry.
  value_type& front() { return _entries.front(); }
  value_type& back() { return _entries.back(); }
  const value_type& front() const { return _entries.front(); }
  const value_type& back() const { return _entries.back(); }
  std::size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }

  // Order counts: the same pairs in another order make a different map.
  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a._entries == b._entries; }

 private:
  // A template over the map, so that one body serves both const and changeable maps and gives the
  // matching iterator.
  template <class Map>
  static auto Find(Map& map, const Key& key) {
    auto place = map._places.find(key);
    return place == map._places.end() ? map.end() : map.begin() + static_cast<std::ptrdiff_t>(place->second);
  }
  template <class Map>
  static auto Existing(Map& map, const Key& key) {
    auto found = Find(map, key);
    if (found == map.end()) throw std::out_of_range("An ordered map lacks the key that was asked for");
    return found;
  }

  std::vector<value_type> _entries;
  // The index of each key in _entries. A key changed through an iterator would still be filed here
  // under its old value.
  std::unordered_map<Key, std::size_t> _places;
};

}  // namespace engine
