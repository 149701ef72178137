#include "ui/social/avatar_view.h"

#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "platform/platform.h"

#include <map>

namespace kestrova::ui {

REGISTER_COMPONENT(AvatarView)

/// A cache of all pictures that are shown now, by URL, because a friend may appear in several lists.
static std::map<std::string, std::weak_ptr<Texture>>& Known() {
    static std::map<std::string, std::weak_ptr<Texture>> known;
    return known;
}

void AvatarView::Initialize(const std::string& avatarUrl) {
    if (avatarUrl.empty() || avatarUrl.find(".gif") != std::string::npos) return;
    url_ = avatarUrl;
    if (IsRunning()) Download();
}

void AvatarView::Clear() {
    url_.clear();
    shownUrl_.clear();
    if (silhouette_) Avatar->Texture = silhouette_;
}

void AvatarView::Enabled() {
    if (!url_.empty()) Download();
}

void AvatarView::Download() {
    if (shownUrl_ == url_) return;
    shownUrl_.clear();
    Avatar->Texture = silhouette_;
    if (const std::shared_ptr<Texture> known = Known()[url_].lock()) return Show(url_, known);
    const Handle<AvatarView> self = *this;
    // Only encrypted, and so only to other encrypted addresses. Otherwise the server of a picture could send requests of
    // its choice to devices in the player's network.
    const bool isEncrypted = url_.starts_with("https://");
    try {
        Platform::Get().Http->Send({.Url = url_, .FollowsRedirects = isEncrypted},
                                   [self, url = url_](const platform::HttpAnswer& answer) {
                                       if (self)
                                           self->Receive(url, answer.Status == 200 ? answer.Body : "",
                                                         answer.Problem);
                                   });
    } catch (const ArgumentError& error) {  // the social network has sent an invalid URL
        Logger::LogWarning(error.what(), DebugGroup::SOCIAL);
    }
}

void AvatarView::Receive(const std::string& url, const std::string& picture, const std::string& problem) {
    if (url != url_) return;  // the view shows another player by now
    const std::shared_ptr<Texture> texture = Texture::Decode(picture);
    if (!texture) return Logger::LogWarning("An avatar cannot be shown. " + problem, DebugGroup::SOCIAL);
    Known()[url] = texture;
    Show(url, texture);
}

void AvatarView::Show(const std::string& url, const std::shared_ptr<Texture>& texture) {
    Avatar->Texture = texture;
    shownUrl_ = url;
}

}  // namespace kestrova::ui
