#pragma once

#include "engine/ui/painter.h"
#include "engine/ui/pointer_router.h"
#include "engine/ui/widgets.h"

namespace kestrova {

class Layout;

/// All children of this object are user interface. The object's origin is the middle of the screen.
class UiRoot : public Component {
    COMPONENT(UiRoot, Component)
    FIELD(int, Layer, 0)  // UiRoots with a higher layer are drawn above, whatever their panels' depths
    bool TakesInput = true;

    void Enabled() override { all_.push_back(this); }
    void Disabled() override { std::erase(all_, this); }

private:
    friend class Ui;
    static std::vector<UiRoot*> all_;
};

/// The user interface: layout, drawing and pointers of all UiRoots. Create it after Templates and Input, but before
/// Gestures and the renderer.
class Ui {
public:
    static constexpr glm::vec2 DesignSize{1280, 720};  // units; an area of this size fits on every screen

    Ui();
    Ui(const Ui&) = delete;
    Ui& operator=(const Ui&) = delete;
    ~Ui();
    static Ui& Get();

    SpriteAtlas Sprites;
    FontAtlas Fonts;
    std::function<std::string(const std::string& key)> Translate = [](const std::string& key) { return key; };
    /// Increase it when Translate gives other texts: labels with keys are updated then.
    std::uint32_t Language = 1;

    /// Sets the screen's size in pixels. `insets`: pixels that notches and round corners take at the left, top, right
    /// and bottom.
    void SetScreen(glm::vec2 pixels, glm::vec4 insets = {});
    glm::vec2 ScreenPixels() const { return pixels_; }
    Box Screen() const { return screen_; }  // in units, like SafeArea
    Box SafeArea() const { return safeArea_; }
    // Pixels are counted from the lower left corner, units from the middle of the screen.
    glm::vec2 ToUnits(glm::vec2 pixels) const { return (pixels - pixels_ * 0.5f) / scale_; }
    glm::vec2 ToPixels(glm::vec2 units) const { return units * scale_ + pixels_ * 0.5f; }

    /// The topmost object with a Hitbox at this point, or else the object that PickInWorld gives.
    Handle<SceneObject> Pick(glm::vec2 units);
    /// Whether the object's middle is on the screen and not clipped by a list.
    bool IsInView(const SceneObject& object);
    /// Returns the object of the 3D world at this pixel. Only called where no widget is.
    std::function<Handle<SceneObject>(glm::vec2 pixels)> PickInWorld;
    /// Whether the player may press this object now. The tutorial locks most of them. Called at each touch, so that it
    /// also applies to objects that appear later. A locked widget still covers the 3D world behind it.
    std::function<bool(const SceneObject&)> IsUnlocked = [](const SceneObject&) { return true; };
    /// Whether the finger is on a widget. Gestures in the 3D world must ignore it then.
    bool IsOnWidget(int finger);
    /// Call it when a drag begins that can move the camera. Returns false if the finger is on a widget, unless the widget
    /// marks a place of the 3D world, as a room's sign does (see WorldMark). The drag then doesn't click the mark.
    bool LetCameraFollow(int finger);

    void Arrange();  // the layout pass; runs automatically before drawing
    void Draw();
    const UiDrawList& DrawList() const { return list_; }
    int NodeCount() const { return int(nodes_.size()); }

private:
    /// An active object of the interface. nodes_ contains all of them, parents first.
    struct Node {
        SceneObject* Object = nullptr;
        UiRoot* Root = nullptr;
        int Parent = -1;  // indices in nodes_; -1: none
        int Panel = -1;
        int RectAbove = -1;
        Rect* TheRect = nullptr;
        Widget* TheWidget = nullptr;
        kestrova::Panel* ThePanel = nullptr;
        Hitbox* TheHitbox = nullptr;
        Layout* TheLayout = nullptr;
        int Depth = 0;
        // Values of the last drawn frame:
        float Alpha = 1;
        bool IsStraight = true;  // whether neither the object nor one of its parents is rotated
        Affine Place;
    };
    Node& At(int index) { return nodes_[std::size_t(index)]; }
    void Refresh();
    void Collect(SceneObject& object, int parent, Node above);
    void FindComponents(Node& node) const;
    static bool CompareAndStoreDepth(Node& node);
    void SortForDrawing();
    void PlaceAll();
    void Place(Node& node);
    float AlphaNow(const Node& node);
    Box AnchorBoxAbove(const Node& node);
    bool RunLayouts();
    UiCommand CommandFor(const Node& node);
    bool IsOutside(const Node& node, glm::vec4 clip) const;
    bool IsClipped(const Node& node, glm::vec2 units);
    bool HasChangedSinceLastFrame() const;

    std::vector<Node> nodes_;
    std::vector<int> order_;            // indices in nodes_ in drawing order, the topmost last
    std::vector<std::uint8_t> isSeen_;  // for each node: whether its widget is visible
    std::vector<int> layouts_;          // indices of nodes with a Layout
    std::vector<int> touchable_;        // indices of nodes with a Hitbox or a Panel, which Pick needs
    std::uint32_t version_ = ~0u;
    glm::vec2 pixels_{DesignSize};
    float scale_ = 1;  // pixels per unit
    Box screen_, safeArea_;
    UiDrawList list_, last_;
    PointerRouter pointers_{*this};
    Connection frame_;
};

}  // namespace kestrova
