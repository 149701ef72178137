#pragma once

#include <optional>
#include <string>

namespace kestrova::model {

/// Keys for preferences of the logged-in player, so that several players on one device have their own values. Use them with
/// the platform's Preferences.
class AuthorizedPlayerPrefs {
public:
    static std::string Key(const std::string& key) { return key + "_" + playerId_.value_or("NA"); }
    /// Empty after a logout.
    static void SetPlayer(std::optional<std::string> id) { playerId_ = std::move(id); }

private:
    static inline std::optional<std::string> playerId_;
};

}  // namespace kestrova::model
