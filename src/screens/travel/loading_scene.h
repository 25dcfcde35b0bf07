#pragma once

#include <vector>

#include "core/assets/asset_data.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "net/http_manager.h"

class ProgressBar;
class UILabelLocalize;

// A small animation: its frames are shown in turn.
class AniObject : public Component {
public:
    void ShowNext();

private:
    std::vector<Ref<Object>> aniList;
    size_t aniIdx_ = 0;

    FIELDS(AniObject, aniList)
};

// Stands between any two scenes. It reads the static tables the first time, sends the requests that the title
// has put here and waits for their answers, loads what the next scene needs, and opens it.
class LoadingScene : public Component {
public:
    // A start-up request for the next visit.
    static void AddPacket(SendInfo sendInfo);
    // Without its answer the game does not begin: a refusal leads back to the title.
    static void AddNeeded(SendInfo sendInfo);
    static inline bool isDBLoad = true;      // the next visit may read the tables
    static inline bool isMoveLobby = false;  // the next visit goes on to the lobby
    static void Reset();

    void Started() override;
    void Frame() override;
    void Destroyed() override;

private:
    enum class LoadStep { None, Database, SendPacket, SendPacketIng, Asset, AssetLoading };

    void LoadTables();
    void DBLoadComplete(bool failed);
    Task ReadTables();
    void ShowTip();
    void SendPackets();
    void CountAnswer(const std::string&) { ++answered_; }
    void EndSendPacket(const std::string&) { loadStep_ = isBarred_ ? LoadStep::None : LoadStep::Asset; }
    void Bar();
    void LoadAssets();
    void ChangeAni();
    // Of the whole way to the next scene.
    float Share() const;

    static inline std::vector<std::pair<SendData, bool>> sendQueue_;  // and whether it is needed

    Ref<ProgressBar> _SubLoadingBar;
    Ref<ProgressBar> _MainLoadingBar;
    std::vector<Ref<AniObject>> _AniObjects;
    Ref<UILabelLocalize> _LoadingTip;
    Ref<Object> _LoadingImageKR;
    Ref<Object> _LoadingImageEN;
    LoadStep loadStep_ = LoadStep::None;
    std::vector<AssetData> tempLoadingAsset_;  // set aside while the tables load
    bool hasTables_ = false;                   // are part of the way
    bool isBarred_ = false;                    // something needed was refused
    size_t sent_ = 0;
    size_t answered_ = 0;

    FIELDS(LoadingScene, _SubLoadingBar, _MainLoadingBar, _AniObjects, _LoadingTip, _LoadingImageKR,
           _LoadingImageEN)
};
