/*
 * Turns what the player did for a resident into points and has the server count them. Doing adds
 * the gain to m_doing, and from the threshold on Send passes that total to the server. Confirm
 * then looks the resident up again by key and updates the focusing screen. While m_doingSent isn't
 * zero, points still add up but no further request leaves.
 */
#include "actors/character_affection_manager.h"

#include <cmath>

#include "actors/character_requests.h"
#include "common/game_util.h"
#include "core/changes.h"
#include "engine/log.h"
#include "engine/random.h"
#include "net/server_sync_time.h"
#include "player/character_container.h"
#include "residents_ui/ui_character_focusing.h"
#include "ui/ui_manager.h"

void CharacterAffectionManager::Doing(DoingType type, CharacterData& character) {
    if (character.IsMaxAffectionLevel()) return;
    character.BeginAffectionDay();
    const int32_t gain = Gain(type, character);
    character.m_doing += gain;
    Log::Info("[AFFECTION] RESULT - {}", gain);
    // One request at a time: the same points must not travel twice.
    if (character.m_doing >= m_updateThreshold && character.m_doingSent == 0) Send(type, character);
}

int32_t CharacterAffectionManager::Gain(DoingType type, const CharacterData& character) const {
    // Rows are found by the enumerator's name in lower case, such as take_photo, so a renamed
    // enumerator without a matching row gains 0.
    const std::string key = GameUtil::ToLower(TypeOf<DoingType>().enumerators[type]);
    const auto* row = TableDataManager::GetData<DSCharacter_Affection_Doing>(key);
    if (!row) return 0;
    const auto base = static_cast<float>(Random::Between(row->Min, row->Max + 1));
    int32_t friendDays = 0;
    if (character.m_friendID != 0) {
        const double seconds = Now().SecondsSince(character.m_connectedTime);
        // The first day counts already: 2.5 days since connecting give 2 + 1 = 3, unless the limit
        // is lower.
        friendDays =
            std::min(static_cast<int32_t>(seconds / DateTime::SecondsPerDay) + 1, m_connectedFriendsLimitValue);
    }
    const float today = std::pow(m_dailyUpdateRatio, static_cast<float>(character.m_affectionDailyUpdateCount));
    const float worn = m_equippedPartsRatio * static_cast<float>(character.EquippedPropCount()) + 1;
    const float friendship = static_cast<float>(friendDays) * m_connectedFriendsRatio + 1;
    // The fraction is dropped: 0.5 for today, 1.2 for parts, 1 for friendship and a base of 9 make
    // 5.4, so 5 points.
    return static_cast<int32_t>(std::max(today * (worn * friendship) * base, 0.0f));
}

void CharacterAffectionManager::Send(DoingType type, CharacterData& character) const {
    character.m_doingSent = character.m_doing;
    // The answer carries the key and no reference, as the record may be gone by then.
    WebRequestAPI::UpadateAffection(character.Key, character.m_doing,
                                    [type, uid = character.Key] { Confirm(type, uid); });
}

void CharacterAffectionManager::Confirm(DoingType type, const std::string& uid) {
    CharacterData* character = UserData::UserCharacter->Get(uid);
    if (!character) return;
    // Both are read before ConfirmDoing, so that the screen can compare old and new.
    const int32_t previous = character->m_affection, level = character->GetAffectionLevel();
    character->ConfirmDoing();
    Changes::Note(Change::Affection);
    if (!UIManager::Instance().IsShowUI<UICharacterFocusing>()) return;
    auto* screen = UIManager::Instance().GetUI<UICharacterFocusing>();
    if (screen && screen->IsAbout(*character))  // the player may have gone on to the next one
        screen->AffectionUpdate(type, previous, character->m_affection, character->GetAffectionLevel() != level);
}
