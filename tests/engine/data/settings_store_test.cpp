#include "engine/data/settings_store.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <limits>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/data/files.h"
#include "engine/data/user_files.h"

using engine::SettingsStore, engine::UserFiles;

class SettingsStoreTest : public testing::Test {
protected:
    SettingsStoreTest() { UserFiles::SetFolder(folder.Path()); }
    ~SettingsStoreTest() override {
        SettingsStore::Close();
        UserFiles::SetFolder("");
    }

    const engine::TemporaryFolder folder;
};

TEST_F(SettingsStoreTest, KeepsEntriesOverARestart) {
    const std::string odd("a\0'\xFF\n", 5);
    SettingsStore::SetInt("int", std::numeric_limits<int>::min());
    SettingsStore::SetFloat("float", 0.1f);
    SettingsStore::SetFloat("infinite", std::numeric_limits<float>::infinity());
    SettingsStore::SetFloat("none", std::nanf(""));
    SettingsStore::SetText("text", odd);
    SettingsStore::SetText("gone", "x");
    SettingsStore::Flush();
    SettingsStore::Delete("gone");
    EXPECT_FALSE(SettingsStore::Has("gone"));
    SettingsStore::Close();

    EXPECT_EQ(SettingsStore::GetInt("int"), std::numeric_limits<int>::min());
    EXPECT_EQ(SettingsStore::GetFloat("float"), 0.1f);
    EXPECT_EQ(SettingsStore::GetFloat("infinite"), std::numeric_limits<float>::infinity());
    EXPECT_TRUE(std::isnan(SettingsStore::GetFloat("none")));
    EXPECT_EQ(SettingsStore::GetText("text"), odd);
    EXPECT_EQ(SettingsStore::GetText("gone", "default"), "default");
    EXPECT_EQ(SettingsStore::GetInt("text", 7), 7);  // of another kind

    SettingsStore::DeleteAll();
    SettingsStore::SetInt("new", 1);
    SettingsStore::Close();
    EXPECT_FALSE(SettingsStore::Has("int"));
    EXPECT_EQ(SettingsStore::GetInt("new"), 1);
}

// A child writes the same number to many entries and flushes, over and over, until it is killed.
TEST_F(SettingsStoreTest, ACrashLeavesTheLastFlushWhole) {
    for (int round = 0; round < 20; ++round) {
        int flushed[2];
        ASSERT_EQ(pipe(flushed), 0);
        const pid_t child = fork();
        if (child == 0) {
            for (int i = SettingsStore::GetInt("entry0") + 1;; ++i) {
                for (int k = 0; k < 300; ++k) SettingsStore::SetInt("entry" + std::to_string(k), i);
                if (!SettingsStore::Flush() || write(flushed[1], &i, sizeof i) != sizeof i) _exit(1);
            }
        }
        close(flushed[1]);
        int last = 0;
        for (int i = 0; i < 3; ++i) ASSERT_EQ(read(flushed[0], &last, sizeof last), ssize_t{sizeof last});
        usleep(300 * round);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(flushed[0], &last, sizeof last) > 0) {
        }
        close(flushed[0]);

        const int found = SettingsStore::GetInt("entry0");
        EXPECT_GE(found, last);
        EXPECT_LE(found, last + 1);
        for (int k = 0; k < 300; ++k) ASSERT_EQ(SettingsStore::GetInt("entry" + std::to_string(k)), found);
        SettingsStore::Close();
    }
}

TEST_F(SettingsStoreTest, PutsADamagedDatabaseAside) {
    const std::string path = folder.Path() + "/settings.db";
    for (int i = 0; i < 2000; ++i) SettingsStore::SetInt("entry" + std::to_string(i), i);
    SettingsStore::Close();
    std::string cut = *engine::ReadFile(path);
    cut.resize(cut.size() / 2);

    int count = 0;
    for (const std::string& damaged : {cut, std::string("no database at all")}) {
        std::filesystem::remove(folder.Path() + "/settings-copy.db");
        std::vector<std::string> errors;
        engine::log::SetFilter([&](engine::log::Level, std::string_view text) {
            errors.emplace_back(text);
            return true;
        });
        engine::WriteFile(path, damaged);
        EXPECT_FALSE(SettingsStore::Has("entry1"));
        EXPECT_TRUE(SettingsStore::WasLost());
        SettingsStore::SetInt("entry1", 5);
        SettingsStore::Close();
        EXPECT_EQ(SettingsStore::GetInt("entry1"), 5);
        SettingsStore::Close();
        engine::log::SetFilter({});

        const std::string aside = path + ".damaged-" + std::to_string(++count);
        ASSERT_EQ(errors.size(), 1u);
        EXPECT_NE(errors[0].find(aside), std::string::npos) << errors[0];
        EXPECT_EQ(engine::ReadFile(aside), damaged);
    }
}

// What a start finds after something has happened to the two files, which held the same.
TEST_F(SettingsStoreTest, OneOfTwoFilesIsEnough) {
    const std::string path = folder.Path() + "/settings.db", copy = folder.Path() + "/settings-copy.db";
    for (int i = 0; i < 500; ++i) SettingsStore::SetText("entry" + std::to_string(i), std::string(100, 'x'));
    SettingsStore::Close();
    const std::string older = *engine::ReadFile(path);  // as after a kill, when the log is damaged
    SettingsStore::SetInt("last", 1);
    SettingsStore::Close();
    const std::string whole = *engine::ReadFile(path), wholeCopy = *engine::ReadFile(copy);
    const auto flipped = [](std::string text, std::size_t place) {
        text[place] ^= 4;
        return text;
    };
    engine::log::SetFilter([](engine::log::Level, std::string_view) { return true; });
    const auto startsWhole = [&](const std::string& first, const std::string& second) {
        engine::WriteFile(path, first);
        engine::WriteFile(copy, second);
        const engine::Value entries = SettingsStore::Entries();
        bool isWhole = SettingsStore::GetInt("last") == 1 && entries.AsObject().size() == 501;
        for (const auto& [name, value] : entries.AsObject())
            isWhole &= name == "last" || value == engine::Value(std::string(100, 'x'));
        SettingsStore::Close();
        return isWhole;
    };
    for (std::size_t place = 20; place < whole.size(); place += whole.size() / 23) {
        EXPECT_TRUE(startsWhole(flipped(whole, place), wholeCopy)) << place;
        EXPECT_TRUE(startsWhole(whole, flipped(wholeCopy, place))) << place;
    }
    EXPECT_TRUE(startsWhole(older, wholeCopy));
    int aside = 0;  // the player may have put it back
    for (const auto& entry : std::filesystem::directory_iterator(folder.Path()))
        aside += engine::ReadFile(entry.path()) == older;
    EXPECT_EQ(aside, 1);
    EXPECT_TRUE(startsWhole("", wholeCopy));
    EXPECT_TRUE(startsWhole(whole, ""));
    for (const auto& [first, second] : {std::pair(whole, wholeCopy), {"", wholeCopy}, {"", ""}}) {
        engine::WriteFile(path, first);
        engine::WriteFile(copy, second);
        EXPECT_EQ(SettingsStore::WasLost(), second.empty());
        SettingsStore::Close();
    }
    // The main file is lost, and the copy has one wrong letter or is lost, too.
    for (const std::string lost : {"", "no database at all"}) {
        for (const std::string& second :
             {flipped(wholeCopy, wholeCopy.find("xxx")), std::string("nor this")}) {
            engine::WriteFile(path, lost);
            engine::WriteFile(copy, second);
            EXPECT_EQ(SettingsStore::GetInt("last"), second == "nor this" ? 0 : 1);
            EXPECT_EQ(SettingsStore::WasLost(), second == "nor this");
            SettingsStore::Close();
        }
    }
    // A first start on a full disk leaves an empty main file. Nothing was lost then.
    std::filesystem::remove(copy);
    engine::WriteFile(path, "");
    EXPECT_FALSE(SettingsStore::WasLost());
    SettingsStore::Close();
    // The main file has disappeared, and the copy can't be read.
    std::filesystem::remove(path);
    engine::WriteFile(copy, "no database at all");
    EXPECT_TRUE(SettingsStore::WasLost());
    SettingsStore::Close();
    engine::log::SetFilter({});
}

TEST_F(SettingsStoreTest, GoesOnWithoutACopyThatCantBeWritten) {
    std::filesystem::create_directories(folder.Path() + "/settings-copy.db/full");
    engine::log::SetFilter([](engine::log::Level, std::string_view) { return true; });
    SettingsStore::SetInt("gold", 5);
    EXPECT_TRUE(SettingsStore::Flush());
    SettingsStore::Close();
    EXPECT_EQ(SettingsStore::GetInt("gold"), 5);
    engine::log::SetFilter({});
}

TEST_F(SettingsStoreTest, WhatOthersWroteIntoTheFileCounts) {
    SettingsStore::SetInt("gold", 5);
    SettingsStore::Close();
    sqlite3* handle = nullptr;
    ASSERT_EQ(sqlite3_open((folder.Path() + "/settings.db").c_str(), &handle), SQLITE_OK);
    EXPECT_EQ(sqlite3_exec(handle, "update settings set value = 7", nullptr, nullptr, nullptr), SQLITE_OK);
    sqlite3_close(handle);
    EXPECT_EQ(SettingsStore::GetInt("gold"), 7);
}

TEST_F(SettingsStoreTest, AFlushThatFailsIsMadeUpForByTheNext) {
    SettingsStore::Open();
    int errors = 0;
    engine::log::SetFilter([&](engine::log::Level, std::string_view) { return ++errors > 0; });
    signal(SIGXFSZ, SIG_IGN);
    rlimit old{};
    getrlimit(RLIMIT_FSIZE, &old);
    const rlimit full{100000, old.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    SettingsStore::SetText("long", std::string(1000000, 'x'));
    EXPECT_FALSE(SettingsStore::Flush());
    setrlimit(RLIMIT_FSIZE, &old);
    engine::log::SetFilter({});
    EXPECT_EQ(errors, 1);

    EXPECT_TRUE(SettingsStore::Flush());
    SettingsStore::Close();
    EXPECT_EQ(SettingsStore::GetText("long").size(), 1000000u);
}

TEST_F(SettingsStoreTest, RefusesASecondCopyOfTheGame) {
    int opened[2];
    ASSERT_EQ(pipe(opened), 0);
    const pid_t other = fork();
    if (other == 0) {
        SettingsStore::Open();
        if (write(opened[1], "!", 1) == 1) pause();
        _exit(1);
    }
    char sign = 0;
    ASSERT_EQ(read(opened[0], &sign, 1), 1);
    EXPECT_THROW(SettingsStore::Open(), engine::Error);
    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    SettingsStore::Open();
}
