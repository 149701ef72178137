#include "platform/identity.h"

#include <gtest/gtest.h>

namespace kestrova::platform {

TEST(DataFolderOfServer, EachServerHasItsOwnFolder) {
    const auto folder = [](const char* address) { return DataFolderOfServer("data", address); };
    EXPECT_EQ(folder("http://127.0.0.1:8080"), "data/server-127.0.0.1%3A8080");
    EXPECT_EQ(folder("https://Game.example"), folder("http://game.example"));
    EXPECT_NE(folder("http://game.example:81"), folder("http://game.example"));
    for (const char* address : {"http://..", "http://../../x", "/", ""})
        EXPECT_EQ(folder(address).lexically_normal().parent_path(), "data") << address;
}

}  // namespace kestrova::platform
