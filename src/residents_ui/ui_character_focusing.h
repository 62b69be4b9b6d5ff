#pragma once

#include "actors/character_affection_manager.h"
#include "photographs/ui_close_look.h"
#include "player/character_data.h"
#include "residents_ui/dressing_wish.h"
#include "residents_ui/group_picture.h"

class CharacterBaseModel;
class CharacterModel;
class NpcBaseModel;
class WardrobeList;
class WorldAnchor;

// A resident near by, and all that can be done for them. They are dressed, coloured and taught by a WardrobeList, to
// which a WardrobeMenu leads, and say by a DressingWish what they would like; a GroupPicture brings others to their
// side. Names, hearts, energy and snacks stand in caring.cpp, friends in befriending.cpp, the guides in
// wardrobe_guides.cpp.
class UICharacterFocusing : public UICloseLook {
public:
    enum class FocusType : uint8_t { Character, Npc };
    enum class ListType : uint8_t {
        None,
        Animation,
        Color,
        SpecialSkin,
        BackParts,
        HeadParts,
        FootParts,
        Friends,
        FaceParts
    };
    struct UIArgument : UICloseLook::UIArgument {
        CharacterModel* m_model = nullptr;
    };

    void OnCreate() override;
    void OnLateFrame() override;
    void OnRefresh() override;
    void Hide() override;

    bool IsAbout(const CharacterData& resident) const;
    // Back to the menu from an open list, and from there to the world.
    void OnClose() override;
    // The server has confirmed that they are fonder of the player than before.
    void AffectionUpdate(CharacterAffectionManager::DoingType type, int32_t previous, int32_t affection,
                         bool isNewLevel);
    // Those residents come to their side for a picture.
    void OnCallFavoritesCharacter(const std::vector<std::string>& callFavor);

    // The helper of that key, and of that kind, becomes their friend.
    void OnEquipFriends(const std::string& uid, int32_t key);
    // That helper is nobody's friend any more.
    void OnUnEquipFriends(const std::string& uid);
    void LookAtHelper(NpcBaseModel& helper);

    // Guides that point at something in it.
    void StartCharacterFocusingGuide();
    void StartCharacterInventoryGuide();
    void StartSpecialSkinGuide();
    void StartFootPartsGuide();

    FIELDS_AFTER(UIBase, m_info, m_characterInfo, m_affectionTarget, m_list)

private:
    void Open(bool first) override;
    void Set() override;
    void SetMode(Mode mode) override { SetMode(mode, false); }
    void SetMode(Mode mode, bool waves);
    void CompletedTakeShot(std::shared_ptr<Texture> picture) override;
    void ShowPanels();
    void ShowName();
    void ShowHelp(bool shown);  // what the energy bar means
    void Step(int step);
    void StepToHelper(int step);
    void LookAtResident();
    void Leave();

    // The lists
    void OpenList(ListType list);
    void HushBehindList();
    void OnShowMoreList();
    void UnlockParts(CharacterData::PartsField partsID);

    // Others who come for a picture
    void OpenFavorites();
    void OnPresetChange();
    void OnCancelPreset();

    // Names, hearts, energy and snacks
    void OnChangeNickName();
    void OnBookMark();
    void ShowAffection();
    void OnShowAffection();
    void FillNextHeart(bool isNewLevel);
    Routine EnergeBarUpdate();
    void ShowEnergy();
    void OnFeeding();
    void OnActiveFeeding();
    void ShowFeeding();

    // Friends
    Routine Befriend(int32_t key, Ref<CharacterBaseModel> npc, std::string uid);
    void ShowFriend(bool isNew);

    // Guides
    void BackToMenu();  // from a list or the camera
    void ExplainFirstCell(int32_t text);

    Ref<CharacterModel> m_model;
    FocusType m_focusType = FocusType::Character;
    ListType m_listType = ListType::None;
    Ref<WardrobeList> m_list;
    DressingWish m_wish;
    GroupPicture m_group;
    Ref<SceneObject> m_info;           // what surrounds the menu
    Ref<SceneObject> m_characterInfo;  // the name and what belongs to it
    Ref<WorldAnchor> m_affectionTarget;
    RoutineHandle m_coroutine;  // that of the energy bar
};
