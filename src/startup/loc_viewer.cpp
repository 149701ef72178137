#include "startup/loc_viewer.h"

#include "engine/templates/register_component.h"
#include "ui/controls/caption.h"
#include "ui/text/loc.h"

#include <fmt/format.h>

namespace kestrova::startup {

REGISTER_COMPONENT(LocViewer)

using namespace ui;

/// Highlights the button if its caption is `chosen`.
static void Mark(Button& button, const std::string& chosen) {
    Label& caption = CaptionOf(button);
    caption.Color = Color::Named(caption.Text == chosen ? "amber" : "muted");
}

void LocViewer::Created() {
    Listen(OpenTexts->Click, &LocViewer::Open);
    Listen(Pages->Moved, [this](const std::string& term) { ShowTerm(term); });
    for (std::size_t i = 0; i < LanguageButtons.size(); ++i) {
        const std::string language = CaptionOf(*LanguageButtons[i]).Text = Loc::Languages.at(i);
        Listen(LanguageButtons[i]->Click, [this, language] {
            language_ = language;
            Refill();
        });
    }
}

void LocViewer::Open() {
    TextsWindow->SetActive(!TextsWindow->IsActiveSelf());
    if (!group_.empty()) return;
    const std::set<std::string> groups = Loc::GetGroups();
    for (const std::string& group : groups) {
        const Handle<Button> button = GroupButton.Create<Button>(GroupButtons);
        CaptionOf(*button).Text = group;
        Listen(button->Click, [this, group] {
            group_ = group;
            Refill();
        });
    }
    group_ = *groups.begin();
    language_ = Loc::Language();
    Refill();
}

void LocViewer::Refill() {
    for (const Handle<Button>& each : LanguageButtons) Mark(*each, language_);
    for (const SceneObject* each : GroupButtons->Children()) Mark(*each->Get<Button>(), group_);
    texts_ = Loc::GetTerms(group_, language_);
    std::vector<std::string> terms;
    for (const auto& [term, text] : texts_) terms.push_back(term);
    const std::string current = Pages->CurrentObject();
    const std::string shown = texts_.contains(current) ? current : terms.front();
    Pages->Initialize(std::move(terms));
    Pages->SetCurrentObject(shown);
    ShowTerm(shown);
}

void LocViewer::ShowTerm(const std::string& term) const {
    const auto found = texts_.find(term);
    Term->Text = term;
    Text->Text = found->second.empty() ? "[FF5040]missing[-]" : found->second;
    Page->Text = fmt::format("{}/{}", std::distance(texts_.begin(), found) + 1, texts_.size());
}

}  // namespace kestrova::startup
