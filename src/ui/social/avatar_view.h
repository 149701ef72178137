#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// The picture that a player has in his social network. Until it arrives, and when it does not, there is a silhouette.
class AvatarView : public Component {
    COMPONENT(AvatarView, Component)
    FIELD(Handle<Picture>, Avatar)

    /// Moving pictures and empty addresses change nothing.
    void Initialize(const std::string& avatarUrl);
    void Clear();  // somebody else comes, who may have no picture
    void Created() override { silhouette_ = Avatar->Texture; }
    void Enabled() override;

private:
    void Download();
    void Receive(const std::string& url, const std::string& picture, const std::string& problem);

    void Show(const std::string& url, const std::shared_ptr<Texture>& texture);

    std::string url_;
    std::string shownUrl_;  // whose picture is there
    std::shared_ptr<Texture> silhouette_;
};

}  // namespace kestrova::ui
