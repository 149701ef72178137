#pragma once

#include <optional>
#include <string>

namespace kestrova::model {

/// Preferences that belong to a player: another one on the same device has his own. Use the platform's preferences
/// with these keys.
class AuthorizedPlayerPrefs {
public:
    static std::string Key(const std::string& key) { return key + "_" + playerId_.value_or("NA"); }
    /// None: there is no player.
    static void SetPlayer(std::optional<std::string> id) { playerId_ = std::move(id); }

private:
    static inline std::optional<std::string> playerId_;
};

}  // namespace kestrova::model
