#pragma once

#include "engine/data/settings_store.h"
#include "game/save/save_text.h"
#include "game/user_data.h"

namespace Orvale {

class DSystem;

// Reads or writes the player's record, which has one key in the settings store for each field. When a key is
// missing, the field stays as it is, except for cash, gun levels and ranks, which get their first value. A
// damaged number, switch or text also leaves its field as it is, and DamagedThemes then lists the part of the
// save. But damage to something that the player has earned raises an error, which names the key.
class SaveWalk {
public:
    enum class Kind { Read, ReadEvent, Write };  // ReadEvent reads only the keys of the short-time event

    SaveWalk(Kind kind, DSystem& game);  // the constructor does all the work

    // The parts of the save that were damaged at the last read, as text ids for a message.
    static const std::vector<int>& DamagedThemes();

private:
    // Each of these functions has the keys of one part of the save.
    void Identity();
    void Money();
    void Settings();
    void Progress();
    void Guns();
    void Skins();
    void Quests();
    void Purchases();
    void Sessions();
    void Events();

    bool Reads() const { return !Writes(); }
    bool Writes() const { return kind == Kind::Write; }

    // A field that is both read and written. While writing, LoadKey does nothing.
    template <class T>
    void Key(const char* key, T& field) {
        if (Writes()) Store(key, field);
        LoadKey(key, field);
    }
    // A field that is only read here. Either older versions wrote its key, or another function does. Returns
    // whether the field has got a value.
    template <class T>
    bool LoadKey(const char* key, T& field) {
        if (Writes() || (kind == Kind::ReadEvent && !std::string_view(key).starts_with("EST_"))) return false;
        const engine::Value stored = engine::SettingsStore::Find(key);
        if (stored.IsNull()) return false;
        try {
            Load(stored, field);
        } catch (const engine::Error& error) {
            const bool canStartAfresh = std::is_arithmetic_v<T> || std::is_same_v<T, std::string>;
            NoteDamage(key, error.what(), canStartAfresh);
            return false;
        }
        return true;
    }
    // A value that has a setter. `set` is called if the key exists and can be read.
    template <class T, class Set>
    void Key(const char* key, T value, Set set) {
        if (Writes()) Store(key, value);
        if (LoadKey(key, value)) set(value);
    }
    // A text or a collection that is only written if it isn't empty.
    template <class T>
    void FilledKey(const char* key, T& field) {
        if (!Writes() || !field.empty()) Key(key, field);
    }
    void WonKey(const char* key, BattleCompleted& won);  // also checks that the won missions are ranges
    void NoteTheme() const;                              // adds the present part of the save to DamagedThemes
    // Raises an error if the player has earned the value, or if `canStartAfresh` is false.
    void NoteDamage(const char* key, const std::string& what, bool canStartAfresh) const;
    // Also replaces damaged skin records by default ones, and keeps the damaged text under another key.
    void SkinKey(const char* key, engine::OrderedMap<std::string, SkinData>& skins);

    static void Store(const char* key, int value) { engine::SettingsStore::SetInt(key, value); }
    static void Store(const char* key, bool value) { engine::SettingsStore::SetInt(key, value); }
    static void Store(const char* key, float value) { engine::SettingsStore::SetFloat(key, value); }
    static void Store(const char* key, std::int64_t value) { Store(key, std::to_string(value)); }
    static void Store(const char* key, const std::string& value) {
        engine::SettingsStore::SetText(key, value);
    }
    static void Store(const char* key, const auto& collection) { Store(key, SaveText::Of(collection)); }

    static void Load(const engine::Value& stored, int& field) {
        field = static_cast<int>(stored.AsInteger());
    }
    static void Load(const engine::Value& stored, bool& field) { field = stored.AsInteger() == 1; }
    static void Load(const engine::Value& stored, float& field) {
        field = static_cast<float>(stored.AsNumber());
    }
    static void Load(const engine::Value& stored, std::string& field) { field = stored.AsText(); }
    static void Load(const engine::Value& stored, std::int64_t& field) {
        field = SaveText::Number<std::int64_t>(stored.AsText());
    }
    static void Load(const engine::Value& stored, auto& collection) {
        SaveText::Read(stored.AsText(), collection);
    }

    Kind kind;
    int theme = 0;  // the text id of the part that is being read or written
    DSystem& game;
    DataNetworkTransfer::UserData& user;
};

}  // namespace Orvale
