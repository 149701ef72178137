#include "foundation/built_commit.h"

#include "foundation/assets.h"

namespace kestrova {

const std::string& BuiltCommit() {
    static const std::string commit = [] {
        const std::string text = Assets::Exists("commit") ? Assets::Read("commit") : "unknown";
        return text.substr(0, text.find('\n'));
    }();
    return commit;
}

}  // namespace kestrova
