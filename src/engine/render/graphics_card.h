#pragma once

#include "engine/render/camera.h"
#include "engine/render/draw_batches.h"
#include "engine/ui/ui.h"

namespace kestrova {

/// High: the sharpest shadows. Medium: smaller ones. Low: none, no lamps, and all models with few triangles.
enum class Quality { High, Medium, Low };

/// All that a camera draws at once.
struct RenderPass {
    const Camera& View;
    const Surroundings& Around;
    std::vector<const Light*> Lights;
    glm::mat4 ViewProjection, Shadow, SkyRays;
    glm::vec3 Eye;
    glm::ivec2 Corner, Size;  // pixels
    glm::ivec4 Window;        // left, bottom, width and height: nothing is drawn outside
    Quality Level;
    const DrawBatches& Data;
    std::vector<DrawBatch> Seen;
    std::vector<DrawBatch> Casters;  // of shadows
};

/// The only thing that talks to the graphics card. Tests hand in one that takes notes.
class GraphicsCard {
public:
    virtual ~GraphicsCard() = default;
    virtual void Draw(const RenderPass& pass) = 0;
    virtual void Draw(Ui& ui, std::size_t firstCommand, std::size_t lastCommand) = 0;
    virtual Image Read(const Texture* target, glm::ivec2 size) = 0;  // none: what stands on the screen
};

/// OpenGL ES 3; its context must be current.
std::unique_ptr<GraphicsCard> OpenGraphicsCard();

}  // namespace kestrova
