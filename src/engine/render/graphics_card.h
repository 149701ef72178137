#pragma once

#include "engine/render/camera.h"
#include "engine/render/draw_batches.h"
#include "engine/ui/ui.h"

namespace kestrova {

/// High has sharp shadows, Medium coarser ones. Low has no shadows, no lamps, and models with fewer triangles.
enum class Quality { High, Medium, Low };

/// Everything that the graphics card needs to draw a camera's picture.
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
    std::vector<DrawBatch> Casters;  // what casts shadows
};

/// The interface to the graphics card. Tests use one that records the calls.
class GraphicsCard {
public:
    virtual ~GraphicsCard() = default;
    virtual void Draw(const RenderPass& pass) = 0;
    virtual void Draw(Ui& ui, std::size_t firstCommand, std::size_t lastCommand) = 0;
    virtual Image Read(const Texture* target, glm::ivec2 size) = 0;  // null: reads the screen
};

/// Creates the implementation with OpenGL ES 3, whose context must be current.
std::unique_ptr<GraphicsCard> OpenGraphicsCard();

}  // namespace kestrova
