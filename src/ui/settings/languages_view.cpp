#include "ui/settings/languages_view.h"

#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "model/game.h"
#include "model/lost_request.h"
#include "platform/platform.h"
#include "ui/popups/open_popups.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(LanguageCell)
REGISTER_COMPONENT(LanguagesView)

/// Logs in again and reloads the scene, because its texts are in the old language. First waits for the answers to open
/// requests: a login would discard them.
static Routine ReloadScene() {
    const Waiting waiting = BlockInput();  // blocks input: closing the popup would stop this routine
    co_await Until([] { return !model::IsAnyRequestPending() && !IsCommonPopupOpen(); });
    model::IGame* const game = GameContext::Find<model::IGame>();
    const auto place = FindEnum<SceneName>(Engine::Get().SceneName());
    if (!game || !place) co_return;  // no game to reload, only a developer's test screen
    game->RefreshState();
    game->LoadScene(*place);
}

void LanguageCell::Created() {
    Listen(Object().Get<UIEventButton>()->Click, [this] {
        if (language_ == Loc::Language()) return;
        Loc::SetLanguage(language_);
        Platform::Get().Preferences->SetString(Constants::PlayerPrefsKeys::CURRENT_LANGUAGE, language_);
        StartRoutine(ReloadScene());
    });
}

void LanguageCell::Initialize(const std::string& language) {
    const bool isSelected = language == Loc::Language();
    language_ = language;
    NameLabel->Text = Loc::GetTranslation("PopupSettings", language);
    NameLabel->Color = isSelected ? SelectedColor : DefaultColor;
    Mark->Alpha = isSelected ? 1 : 0;
}

void LanguagesView::Created() { Listen(BackButton->Click, &LanguagesView::Hide); }

void LanguagesView::Show() {
    Object().SetActive(true);
    FillRows<LanguageCell>(*Rows, Cell, Loc::Languages,
                           [](LanguageCell& cell, const char* language) { cell.Initialize(language); });
    SceneObject& back = BackButton->Object();
    back.SetParent(*Rows, Keep::Local);  // after the last language, however many there are
    back.SetActive(true);
}

void LanguagesView::Hide() {
    Object().SetActive(false);
    Hidden.Raise();
}

}  // namespace kestrova::ui
