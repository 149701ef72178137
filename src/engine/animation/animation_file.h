#pragma once

#include "engine/animation/figure.h"
#include "engine/animation/machine.h"

namespace kestrova {

/// The machine of assets/animation/<name>.json, shared. It is made anew when the file has changed. A damaged file is
/// logged once and gives a machine without clips: whoever runs it keeps its pose of rest.
std::shared_ptr<const Machine> FindMachine(const std::string& name);

/// Mistakes raise a SerializationError that names the file, the place in it and the reason.
std::shared_ptr<const Machine> LoadMachine(const std::filesystem::path& file);

/// A file's figure and all its poses, for tools.
struct LoadedFigure {
    Figure Figure;
    std::map<std::string, std::vector<float>> Poses;
};
LoadedFigure LoadFigure(const std::filesystem::path& file);

}  // namespace kestrova
