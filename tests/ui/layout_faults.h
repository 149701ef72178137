#pragma once

#include "engine/ui/controls.h"
#include "engine/ui/ui.h"
#include "engine/ui/world_mark.h"
#include "foundation/format.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/popup.h"
#include "ui/screens/menu_screen.h"

namespace kestrova {

/// Finds faults of a screen's layout: texts that leave their place, buttons that are too small or overlap, and elements
/// that a message would cover. `Lines` has one line for each.
class LayoutFaults {
public:
    explicit LayoutFaults(const SceneObject& screen) {
        for (const Handle<Label>& label : screen.GetAllBelow<Label>()) CheckWords(*label);
        const auto hitboxes = screen.GetAllBelow<Hitbox>();
        for (std::size_t i = 0; i < hitboxes.size(); ++i) {
            CheckReach(*hitboxes[i]);
            for (std::size_t j = i + 1; j < hitboxes.size(); ++j) CheckOverlap(*hitboxes[i], *hitboxes[j]);
        }
        if (const auto messages = ui::UIHintController::Instance()) CheckRoomFor(*messages, screen);
    }
    std::vector<std::string> Lines;

private:
    static constexpr float tolerance = 2;

    static Box OnScreen(const Component& of, const Box& box) {
        const Affine place(of.Object().World());
        const glm::vec2 a = place(box.Min), b = place(box.Max);
        return {glm::min(a, b), glm::max(a, b)};
    }
    static bool IsInList(const SceneObject& object) {
        const Handle<Panel> panel = object.GetAbove<Panel>();
        return panel && panel->Clip != Clipping::None;
    }
    static bool IsBelow(const SceneObject& object, const SceneObject& above) {
        for (Handle<SceneObject> each = object.Parent(); each; each = each->Parent())
            if (each == Handle<SceneObject>(const_cast<SceneObject&>(above))) return true;
        return false;
    }

    void CheckWords(Label& label) {
        if (label.Text.empty() && label.Key.empty()) return;
        const glm::vec2 printed = label.PrintedSize(), room = {label.Width, label.Height};
        if (printed.x > room.x + tolerance || printed.y > room.y + tolerance) Report(label, "does not fit");
        if (!label.Key.empty() && label.Text == label.Key) Report(label, "has no text");
        const Handle<SceneObject> parent = label.Object().Parent();
        const Handle<Sprite> ground = parent ? parent->Get<Sprite>() : nullptr;
        if (ground && printed.x > ground->Width + tolerance) Report(label, "is wider than what it stands on");
    }

    void CheckReach(const Hitbox& hitbox) {
        constexpr float thumb = 44;  // units; a phone has about 11 to the millimetre
        const glm::vec2 size = OnScreen(hitbox, hitbox.LocalBox()).Size();
        const bool isForPlayers =
            hitbox.Object().GetAbove<ui::Popup>() || hitbox.Object().GetAbove<ui::MenuScreen>();
        if (isForPlayers && hitbox.Object().Get<Button>() && std::min(size.x, size.y) < thumb)
            Report(hitbox, "is too small for a thumb");
    }

    void CheckOverlap(const Hitbox& a, const Hitbox& b) {
        // Marks over objects of the world may overlap as those objects do.
        const bool areButtons = a.Object().Get<Button>() && b.Object().Get<Button>() &&
                                !a.Object().GetAbove<WorldMark>() && !b.Object().GetAbove<WorldMark>();
        if (!areButtons || IsBelow(a.Object(), b.Object()) || IsBelow(b.Object(), a.Object())) return;
        if (a.Object().GetAbove<Panel>() != b.Object().GetAbove<Panel>() || IsInList(a.Object())) return;
        const Box first = OnScreen(a, a.LocalBox()), second = OnScreen(b, b.LocalBox());
        const glm::vec2 common = glm::min(first.Max, second.Max) - glm::max(first.Min, second.Min);
        constexpr float touch = 8;  // overlaps of this size don't matter to a finger
        if (common.x > touch && common.y > touch) Report(a, "lies on " + b.Object().Path());
    }

    /// Messages can appear at any time over every screen.
    void CheckRoomFor(const ui::UIHintController& messages, const SceneObject& screen) {
        constexpr glm::vec2 half{338, 13};  // half the size of the longest message
        const glm::vec2 middle = messages.MessagePosition();
        const auto check = [&](const Component& what, const Box& box) {
            const Box place = OnScreen(what, box);
            const glm::vec2 common = glm::min(place.Max, middle + half) - glm::max(place.Min, middle - half);
            const bool isGround = place.Size().x > 2 * half.x && place.Size().y > 4 * half.y;
            const float touch = what.Object().Get<Button>() ? 8 : tolerance;
            if (common.x > touch && common.y > touch && !isGround && !IsInList(what.Object()) &&
                !what.Object().GetAbove<WorldMark>() && !what.Object().GetAbove<ui::UIHint>())
                Report(what, "lies where messages stand");
        };
        for (const Handle<Label>& label : screen.GetAllBelow<Label>()) {
            const glm::vec2 printed = label->PrintedSize() * 0.5f;
            const glm::vec2 center = label->LocalBox().Center();
            if (!label->Text.empty() && label->Alpha > 0) check(*label, {center - printed, center + printed});
        }
        for (const Handle<Button>& button : screen.GetAllBelow<Button>())
            if (const Handle<Hitbox> touched = button->Object().Get<Hitbox>())
                check(*touched, touched->LocalBox());
    }

    void Report(const Component& who, const std::string& what) {
        const auto* const label = dynamic_cast<const Label*>(&who);
        Lines.push_back(who.Object().Path() + (label ? " \"" + label->Text + "\" " : " ") + what);
    }
};

}  // namespace kestrova
