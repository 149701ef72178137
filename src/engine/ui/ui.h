#pragma once

#include "engine/ui/layout.h"
#include "engine/ui/painter.h"
#include "engine/ui/pointer_router.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"

namespace kestrova {

/// Everything below this object is user interface. Its origin is the middle of the screen.
class UiRoot : public Component {
    COMPONENT(UiRoot, Component)
    FIELD(int, Layer, 0)  // higher ones lie above, whatever the depths of their panels
    bool TakesInput = true;

    void Enabled() override { all_.push_back(this); }
    void Disabled() override { std::erase(all_, this); }

private:
    friend class Ui;
    static std::vector<UiRoot*> all_;
};

/// The toolkit: layout, drawing and pointers of all roots. Make one after Templates and Input, before gestures and the
/// renderer.
class Ui {
public:
    static constexpr glm::vec2 DesignSize{1280, 720};  // fits on every screen

    Ui();
    Ui(const Ui&) = delete;
    Ui& operator=(const Ui&) = delete;
    ~Ui();
    static Ui& Get();

    SpriteAtlas Sprites;
    FontAtlas Fonts;
    std::function<std::string(const std::string& key)> Translate = [](const std::string& key) { return key; };
    std::uint32_t Language = 1;  // raise it when Translate answers otherwise: labels with keys follow

    /// In pixels. `insets`: what notches and round corners take at the left, top, right and bottom.
    void SetScreen(glm::vec2 pixels, glm::vec4 insets = {});
    glm::vec2 ScreenPixels() const { return pixels_; }
    Box Screen() const { return screen_; }  // in units, as is the safe area
    Box SafeArea() const { return safeArea_; }
    // Pixels count from the lower left.
    glm::vec2 ToUnits(glm::vec2 pixels) const { return (pixels - pixels_ * 0.5f) / scale_; }
    glm::vec2 ToPixels(glm::vec2 units) const { return units * scale_ + pixels_ * 0.5f; }

    /// The topmost touchable object there, as everything stands at this moment.
    Handle<SceneObject> Pick(glm::vec2 units);
    /// Its middle is on the screen, and no list cuts it off.
    bool IsInView(const SceneObject& object);
    /// Asked where no widget is: colliders of the 3D world under that pixel.
    std::function<Handle<SceneObject>(glm::vec2 pixels)> PickInWorld;
    /// Whether the player may press this now: lessons leave him few things. Asked at each touch, so what appears later is
    /// locked as well. Locked widgets still lie there, and no finger gets through to the world behind them.
    std::function<bool(const SceneObject&)> IsOpen = [](const SceneObject&) { return true; };
    /// The finger belongs to a widget: gestures of the scene leave it alone.
    bool IsOnWidget(int finger);

    void Arrange();  // the layout pass; comes by itself before drawing
    void Draw();
    const UiDrawList& DrawList() const { return list_; }
    int NodeCount() const { return int(nodes_.size()); }

private:
    /// A running object of the interface. All of them stand in one flat list, parents first.
    struct Node {
        SceneObject* Object = nullptr;
        UiRoot* Root = nullptr;
        int Parent = -1;  // places in the list
        int Panel = -1;
        int RectAbove = -1;
        Rect* TheRect = nullptr;
        Widget* TheWidget = nullptr;
        kestrova::Panel* ThePanel = nullptr;
        Hitbox* TheHitbox = nullptr;
        Layout* TheLayout = nullptr;
        int Depth = 0;
        // As they were when the list was last drawn:
        float Alpha = 1;
        bool IsStraight = true;  // neither turned itself nor by anything above
        Affine Place;
    };
    Node& At(int index) { return nodes_[std::size_t(index)]; }
    void Refresh();
    void Collect(SceneObject& object, int parent, Node above);
    void TakeParts(Node& node) const;
    static bool HasKeptDepth(Node& node);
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
    std::vector<int> order_;            // as drawn: later ones lie above
    std::vector<std::uint8_t> isSeen_;  // for each node: its widget is to be drawn
    std::vector<int> layouts_;          // nodes that have one
    std::vector<int> touchable_;        // nodes that pointers ask for: hitboxes and panels
    std::uint32_t version_ = ~0u;
    glm::vec2 pixels_{DesignSize};
    float scale_ = 1;  // pixels per unit
    Box screen_, safeArea_;
    UiDrawList list_, last_;
    PointerRouter pointers_{*this};
    Connection frame_;
};

}  // namespace kestrova
