#include "engine/layers.h"

#include "foundation/enum.h"
#include "foundation/errors.h"
#include "foundation/json/reader.h"
#include "foundation/json/writer.h"

#include <sstream>

namespace kestrova {

LayerMask LayerMask::FromNames(std::string_view names) {
    LayerMask mask{0};
    std::istringstream words{std::string(names)};
    for (std::string word; words >> word;) {
        const std::optional<Layer> layer = FindEnum<Layer>(word);
        if (!layer) throw ArgumentError("There is no layer " + word + ".");
        mask.Bits |= 1u << int(*layer);
    }
    return mask;
}

void CodecFor<LayerMask>::Read(JsonReader& reader, LayerMask& value) {
    try {
        value = LayerMask::FromNames(reader.Text());
    } catch (const ArgumentError& error) { reader.Fail(error.what()); }
}

void CodecFor<LayerMask>::Write(JsonWriter& writer, const LayerMask& value) {
    std::string names;
    for (const Layer each : EnumValues<Layer>())
        if (value.Has(int(each))) names += (names.empty() ? "" : " ") + EnumName(each);
    writer.Text(names);
}

}  // namespace kestrova
