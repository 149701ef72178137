#pragma once

#include "engine/animation/figure.h"
#include "engine/animation/machine.h"

namespace kestrova {

/// The state machine of assets/animation/<name>.json. It is cached and reloaded when the file has changed. A damaged
/// file is logged once and gives a machine without clips, so that its animators keep their rest pose.
std::shared_ptr<const Machine> FindStateMachine(const std::string& name);

/// Throws a SerializationError that contains the file, the place of the mistake and the reason.
std::shared_ptr<const Machine> LoadStateMachine(const std::filesystem::path& file);

/// A file's figure and all its poses, for tools.
struct LoadedFigure {
    Figure Figure;
    std::map<std::string, std::vector<float>> Poses;
};
LoadedFigure LoadFigure(const std::filesystem::path& file);

}  // namespace kestrova
