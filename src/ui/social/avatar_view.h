#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// The picture of a player from his social network. Shows a silhouette until it is loaded, or if that fails.
class AvatarView : public Component {
    COMPONENT(AvatarView, Component)
    FIELD(Handle<Picture>, Avatar)

    /// Downloads and shows the picture. Ignores GIFs and empty URLs.
    void Initialize(const std::string& avatarUrl);
    void Clear();  // shows the silhouette; call it before showing another player
    void Created() override { silhouette_ = Avatar->Texture; }
    void Enabled() override;

private:
    void Download();
    void Receive(const std::string& url, const std::string& picture, const std::string& problem);

    void Show(const std::string& url, const std::shared_ptr<Texture>& texture);

    std::string url_;
    std::string shownUrl_;  // URL of the picture that is shown
    std::shared_ptr<Texture> silhouette_;
};

}  // namespace kestrova::ui
