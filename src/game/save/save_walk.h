#pragma once

#include "engine/data/settings_store.h"
#include "game/save/save_text.h"
#include "game/user_data.h"

namespace Orvale {

class DSystem;

// One walk over all keys of the save: it reads them or writes them. A key that is missing leaves its field as
// it is, and so does a damaged counter or switch. Damage to what a player owns raises an error that names it.
class SaveWalk {
public:
    enum class Kind { Read, ReadEvent, Write };  // ReadEvent: only what belongs to the short-time event

    SaveWalk(Kind kind, DSystem& game);  // does the whole walk

    // The themes in which the last read has found damage, as text ids.
    static const std::vector<int>& DamagedThemes();

private:
    // The table of keys, by theme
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

    template <class T>
    void Key(const char* key, T& field) {
        if (Writes()) Store(key, field);
        LoadKey(key, field);
    }
    // For what older versions wrote, and for what is written elsewhere.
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
    // The field's own setter takes what is read, and only when there is something.
    template <class T, class Set>
    void Key(const char* key, T value, Set set) {
        if (Writes()) Store(key, value);
        if (LoadKey(key, value)) set(value);
    }
    // What is empty is not written.
    template <class T>
    void FilledKey(const char* key, T& field) {
        if (!Writes() || !field.empty()) Key(key, field);
    }
    void WonKey(const char* key, BattleCompleted& won);
    void NoteTheme() const;
    void NoteDamage(const char* key, const std::string& what, bool canStartAfresh) const;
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
    int theme = 0;
    DSystem& game;
    DataNetworkTransfer::UserData& user;
};

}  // namespace Orvale
