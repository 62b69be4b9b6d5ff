#pragma once

#include "common/date_time.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wire/server_parameter.h"
#include "data/container_base.h"

// A resident. The server knows who they are and what they wear; their energy, bookmark and fresh affection live on this
// device.
class CharacterData : public TableData<std::string, DSCharacter> {
public:
    using PartsField = ServerParameter::Character::PartsField;  // bits of m_partsUnlockField
    using enum PartsField;

    static std::unique_ptr<CharacterData> Create(const std::string& uid, int32_t characterID);

    std::string m_nickName;
    int32_t m_skinID = 0;  // a row of the colours; 0 is the natural one
    int32_t m_characterID = 0;
    int32_t m_photosynthesis = 0;  // energy; hungry residents fall below 0
    bool m_bookmark = false;
    float m_productionCycle = 0;        // seconds until the next harvest is ready
    float m_productionAutoAcquire = 0;  // seconds that a ready one waits before it is collected by itself
    int32_t m_friendID = 0;             // a kind of NPC; 0 is none
    int32_t m_partsUnlockField = 0;
    int32_t m_affection = 0;           // confirmed by the server
    DateTime m_connectedTime;          // when the friend came
    std::vector<int32_t> m_inventory;  // what they wear: things, colours and moves. One may be there twice
    int32_t m_doing = 0;               // affection that the server has yet to confirm
    int32_t m_doingSent = 0;           // as much of it is under way
    DateTime m_affectioLastUpdate;     // the day that the next one counts for
    int32_t m_affectionDailyUpdateCount = 0;

    // What a kind gives at an energy level from 1 to 3; null when the tables lack it.
    static const DSCharacter_Setting* FindSetting(const DSCharacter& kind, int32_t photosynthesisLevel);

    // What they give at their energy; null for a kind that has no such row.
    const DSCharacter_Setting* GetSetting() const;
    // The wait for the next harvest. What still runs goes on, shortened by what shortens it now.
    void SetProductionCycle();
    int32_t EquippedPropCount() const;  // things and colours that they wear
    int32_t GetAffectionLevel() const;  // how many levels m_affection has reached
    bool IsMaxAffectionLevel() const;
    float NowAffectionPointNormalize() const;  // the way to the next level, from 0 to 1
    std::string GetAffectionMessage() const;   // what they say to a player whom they like that much
    // What they gained on earlier days makes the next gains no smaller.
    void BeginAffectionDay();
    // The server has counted what was under way.
    void ConfirmDoing();
    // The same for points whose confirmation never arrived.
    void TakeConfirmed(int32_t points);
};
