#pragma once

#include <optional>
#include <string>

namespace kestrova::model {

/// Creates keys for the platform's Preferences that contain the id of the logged-in player. So each player on a device
/// has his own values.
class AuthorizedPlayerPrefs {
public:
    static std::string Key(const std::string& key) { return key + "_" + playerId_.value_or("NA"); }
    static bool IsPlayerKnown() { return playerId_ && !playerId_->empty(); }
    /// `id` is empty if no player is logged in.
    static void SetPlayer(std::optional<std::string> id) { playerId_ = std::move(id); }

private:
    static inline std::optional<std::string> playerId_;
};

}  // namespace kestrova::model
