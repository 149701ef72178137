#include "engine/render/draw_batches.h"

namespace kestrova {

constexpr int firstTransparentQueue = 2500;

void DrawBatches::StartPass(std::span<const glm::vec4> bones) {
    Rows.assign(bones.begin(), bones.end());
    Quads.clear();
}

void DrawBatches::AddObject(const DrawItem& item) {
    const glm::mat4 place = ToMatrix(item.What->Object().World());
    for (int row = 0; row < 3; ++row)
        Rows.emplace_back(place[0][row], place[1][row], place[2][row], place[3][row]);
    Rows.push_back(item.What->Tint);
    Rows.emplace_back(item.What->TextureShift, float(item.FirstBone), 0);
}

std::vector<DrawBatch> DrawBatches::Add(std::span<const DrawItem> items) {
    std::vector<DrawBatch> batches;
    for (const DrawItem& item : items) {
        const bool joins = !batches.empty() && batches.back().Look == item.Look &&
                           batches.back().Shape == item.Shape && batches.back().Slot == item.Slot;
        if (!joins)
            batches.push_back({.Look = item.Look,
                               .Shape = item.Shape,
                               .Slot = item.Slot,
                               .IsSkinned = item.FirstBone >= 0,
                               .IsSolid = item.Look->Queue < firstTransparentQueue,
                               .FirstRow = int(Rows.size()),
                               .FirstQuad = int(Quads.size() / 4)});
        if (item.Quads) {
            const auto& vertices = item.Quads->Vertices;
            Quads.insert(Quads.end(), vertices.begin(), vertices.end());
            batches.back().Count += int(vertices.size() / 4);
        } else {
            AddObject(item);
            ++batches.back().Count;
        }
    }
    return batches;
}

}  // namespace kestrova
