#include "engine/render/card_resource.h"

namespace kestrova {

std::vector<std::uint64_t> CardResource::Released;

CardResource::~CardResource() { Released.push_back(Id); }

}  // namespace kestrova
