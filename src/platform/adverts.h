#pragma once

#include "foundation/event.h"

#include <string>

namespace kestrova::platform {

/// Video ads. Load one in advance, show it, then load the next. After Show, events may arrive in any order, twice or
/// not at all, but not during the next video.
class IAdverts {
public:
    struct Settings {
        std::string Key;
        bool HasConsent = false;
        bool MayNotSell = false;
        bool IsForChildren = false;
    };
    virtual ~IAdverts() = default;
    virtual void Initialize(const Settings& settings) = 0;
    virtual void Load(const std::string& unit) = 0;
    virtual bool IsReady(const std::string& unit) const = 0;
    virtual void Show(const std::string& unit, const std::string& placement, const std::string& userId) = 0;

    Event<> Initialized;
    Event<> Loaded;
    Event<const std::string&> NotLoaded;  // with the reason
    Event<const std::string&> NotShown;
    Event<> Displayed;
    Event<> Clicked;  // the player opened the advertised product
    Event<> Watched;  // the player watched the whole video; raised before or soon after Closed
    Event<> Closed;
};

}  // namespace kestrova::platform
