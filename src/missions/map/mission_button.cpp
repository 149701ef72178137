#include "missions/map/mission_button.h"

#include "engine/templates/register_component.h"

namespace kestrova::missions {

REGISTER_COMPONENT(MissionButton)

void MissionButton::Created() {
    Listen(Touch->Click, [this] { Tapped.Raise(MissionButtonSettings(button_)); });
    Listen(Countdown->CountdownFinished, [this] {
        if (!button_.EndNote.empty()) ShowNote(button_.EndNote);
    });
}

void MissionButton::Show(const MissionButtonSettings& button) {
    button_ = button;
    Plate->Alpha = button.IsShaded ? ShadedTransparency : 1;
    Ground->IsGrey = button.IsWon;
    if (Glow) Glow->SetActive(!button.IsWon);
    Icon->Image = button.Icon;
    NameLabel->Text = button.Name;
    if (LevelLabel) LevelLabel->Text = button.Level;
    Lock->SetActive(button.IsShaded && button.State != MapButtonState::Awaited);
    ShowNote(button.Note);
    if (button.Timer) {
        NoteLabel->Object().SetActive(false);
        Countdown->Object().SetActive(true);
        Countdown->Show({.Timer = button.Timer,
                         .TimeFormat = ui::TimeSpanStringFormat::ShortCoupleTimeComponent,
                         .CountdownFormat = button.Note.empty() ? "{0}" : button.Note});
    }
    if (Progress) {
        Progress->Object().SetActive(button.Progress.has_value());
        Progress->Set(button.Progress.value_or(0));
    }
    if (RewardCounter) RewardCounter->Show(button.Rewards);
    if (button.IsBlinking) BlinkAnimation->Play();
    else BlinkAnimation->Stop();
}

void MissionButton::ShowNote(const std::string& note) {
    NoteLabel->Object().SetActive(true);
    NoteLabel->Text = note;
    Countdown->Object().SetActive(false);
}

}  // namespace kestrova::missions
