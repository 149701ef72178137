#pragma once

#include "foundation/date_time.h"

#include <optional>
#include <string>

namespace kestrova::platform {

struct PhoneNotification {
    std::string Channel;
    std::string Title;
    std::string Text;
    DateTime At;
    std::string SmallIcon;
    std::string LargeIcon;
    std::string Data;  // passed to the game when the player taps the notification
};

/// Local notifications, which the device shows while the game is closed.
class INotifications {
public:
    virtual ~INotifications() = default;
    virtual bool HasChannel(const std::string& id) const = 0;
    virtual void AddChannel(const std::string& id, const std::string& name,
                            const std::string& description) = 0;
    virtual int Schedule(const PhoneNotification& notification) = 0;  // returns the notification's id
    virtual void CancelAndClearAllNotifications() = 0;
    /// The Data of the notification that started the game. Empty if the player started it himself.
    virtual std::optional<std::string> StartedWith() const = 0;
};

}  // namespace kestrova::platform
