#include "platform/identity.h"

#include "foundation/text_utils.h"

namespace kestrova::platform {

std::string ShortenDeviceId(std::string_view id) {
    constexpr std::size_t length = 8;  // the first group of a GUID
    return std::string(id.substr(0, length));
}

std::filesystem::path DataFolderOfServer(const std::filesystem::path& dataFolder, std::string_view address) {
    constexpr std::string_view divider = "://";
    if (const std::size_t scheme = address.find(divider); scheme != address.npos)
        address.remove_prefix(scheme + divider.size());
    return dataFolder / ("server-" + UrlEncode(ToLower(std::string(address))));
}

}  // namespace kestrova::platform
