#include "engine/data/resources.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/core/error.h"
#include "engine/data/content_bundle.h"
#include "engine/data/files.h"
#include "engine/data/user_files.h"

using engine::Resources, engine::UserFiles;

TEST(Resources, AreFoundWithoutRegardToLetterCase) {
    const engine::TemporaryFolder root;
    for (const char* name : {"Config/RaidBoss/B.txt", "Config/RaidBoss/a.json", "Config/RaidBoss/c.png",
                             "Config/RaidBoss/Deep/d.txt", "Config/RaidBossX.txt", "Config/RaidBoss/B.json"})
        engine::WriteFile(root.Path() + "/" + name, name);
    Resources::SetRoot(root.Path());

    EXPECT_EQ(Resources::Text("config/raidboss/b"), "Config/RaidBoss/B.txt");
    EXPECT_EQ(Resources::Bytes("Config/Raidboss/B", ".json"), "Config/RaidBoss/B.json");
    EXPECT_EQ(Resources::Text("Config/RaidBoss/c"), std::nullopt);
    EXPECT_EQ(Resources::File("Config/RaidBoss/C", {".jpg", ".png"}), root.Path() + "/Config/RaidBoss/c.png");
    EXPECT_EQ(Resources::TextsIn("Config/Raidboss"),
              (std::vector<std::string>{"Config/RaidBoss/a", "Config/RaidBoss/B"}));
}

TEST(Resources, BundlesAreFoldersAndTheirTablesCanBe) {
    const engine::TemporaryFolder root;
    for (const auto& [name, text] : {std::pair{"Toys/Ball.txt", "id\n1\n"},
                                     {"Toys/Names/a.txt", "id\tname\n1\tball"},
                                     {"Toys/Names/b.txt", "id\tname"},
                                     {"Toys/Names/c.txt", "id\tname\n2\tkite\n3\tdoll\n"},
                                     {"ToysOld/Kite.txt", "id\n"}})
        engine::WriteFile(root.Path() + "/bundles/" + name, text);
    Resources::SetRoot(root.Path());

    const auto toys = engine::ContentBundle::BuiltIn("Toys.qzobj");
    EXPECT_EQ(toys->Name(), "Toys.qzobj");
    EXPECT_EQ(toys->Text("Ball"), "id\n1\n");
    EXPECT_EQ(toys->Text("Names"), "id\tname\n1\tball\n2\tkite\n3\tdoll\n");
    EXPECT_FALSE(toys->Contains("Kite"));
}

// What comes through a pipe has no size beforehand.
TEST(Files, AreReadToTheirEnd) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const std::string bytes(20000, 'x');
    ASSERT_EQ(write(ends[1], bytes.data(), bytes.size()), static_cast<ssize_t>(bytes.size()));
    close(ends[1]);
    EXPECT_EQ(engine::ReadFile("/dev/fd/" + std::to_string(ends[0])), bytes);
    close(ends[0]);
}

TEST(Files, PathsFromOutsideStayInTheirFolder) {
    for (const char* path : {"../a", "a/../../b", "..", "/etc/passwd", "a\\..\\b", "C:a", ""}) {
        EXPECT_FALSE(engine::IsInnerPath(path)) << path;
        EXPECT_THROW(UserFiles::Path(path), engine::Error) << path;
    }
    for (const char* path : {"a", "a/b..c", "a/...", ".a/b"}) EXPECT_TRUE(engine::IsInnerPath(path)) << path;
}

TEST(UserFiles, ReadBackWhatWasWritten) {
    const engine::TemporaryFolder folder;
    UserFiles::SetFolder(folder.Path());
    const std::string bytes(100000, '\0');

    EXPECT_EQ(UserFiles::Read("deep/save"), std::nullopt);
    UserFiles::Write("deep/save", "old, longer than the new one");
    UserFiles::Write("deep/save", "new");
    UserFiles::Write("zeros", bytes);
    EXPECT_EQ(UserFiles::Read("deep/save"), "new");
    EXPECT_EQ(UserFiles::Read("zeros"), bytes);
    UserFiles::Remove("zeros");
    EXPECT_EQ(UserFiles::Read("zeros"), std::nullopt);
    EXPECT_THROW(UserFiles::Write("deep", "a folder stands there"), engine::Error);
    UserFiles::SetFolder("");
}
