#pragma once

#include "engine/render/graphics_card.h"
#include "engine/render/joined_shapes.h"

namespace kestrova {

/// Draws what the running cameras see, and the user interface above and between their pictures. Create it after all
/// other parts of the engine except Audio. Without a graphics card it draws nothing.
class Rendering {
public:
    explicit Rendering(std::unique_ptr<GraphicsCard> card = nullptr);
    Rendering(const Rendering&) = delete;
    Rendering& operator=(const Rendering&) = delete;
    ~Rendering() { current_ = nullptr; }
    static Rendering& Get();

    using Quality = kestrova::Quality;
    Quality Level = Quality::High;
    bool IsPaused = false;

    struct Counts {  // in the last frame
        int DrawCalls = 0;
        int Seen = 0;
        int Hidden = 0;
    };
    const Counts& LastCounts() const { return counted_; }

    Image Read(const Texture& target) const;  // slow, because it waits for the graphics card
    Image Screenshot() const;
    /// The renderers that a camera sees now, in drawing order.
    std::vector<Handle<Renderer>> SeenBy(Camera& camera);

private:
    friend class Camera;
    void Draw();
    void DrawAlone(Camera& camera);
    void DrawPass(Camera& camera);
    bool IsHidden(const Handle<Camera>& camera);
    void DrawUi(std::size_t& drawn, std::size_t last);
    void GatherBones();
    void FindVisible(const Camera& camera, const glm::mat4& viewProjection, const glm::mat4& shadow);
    void AddDrawItems(Renderer& renderer, const Camera& camera, bool isSeen, bool casts);

    std::unique_ptr<GraphicsCard> card_;
    Counts counted_;
    /// For each bone, three rows of the matrix from its rest pose to its present pose.
    std::vector<glm::vec4> bones_;
    std::unordered_map<const Renderer*, int> firstBones_;
    std::vector<DrawItem> seen_, casters_;
    DrawBatches batches_;
    JoinedShapes joined_;
    std::vector<Handle<Camera>> prepared_;  // cameras that have drawn once behind the present cover
    Connection frame_;
    static inline Rendering* current_ = nullptr;
};

}  // namespace kestrova
