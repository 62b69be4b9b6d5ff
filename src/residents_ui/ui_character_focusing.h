#pragma once

#include <variant>

#include "actors/character_affection_manager.h"
#include "net/callback.h"
#include "player/character_data.h"
#include "ui/ui_base.h"

class CeremonyPreset;
class CharacterBaseModel;
class CharacterModel;
class NpcBaseModel;
class OpacityGroup;
class RecyclingGrid;
class SpeechBubbleUI;
class Texture;
class UICameraSelector;
class UICharacterEquippedSlot;
class WorldAnchor;

// A resident near by, and all that can be done for them: they are dressed, coloured, taught moves, given a friend, and
// photographed, alone or with others. What it shows of the wardrobe stands in wardrobe_lists.cpp, what it changes in
// putting_on.cpp, friends in befriending.cpp, the guides in wardrobe_guides.cpp, names, hearts, hints and snacks in
// caring.cpp, and who comes for a picture in calling_favourites.cpp.
class UICharacterFocusing : public UIBase {
public:
    enum class Mode : uint8_t { Info, Camera };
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
    struct UIArgument : Argument {
        CharacterModel* m_model = nullptr;
        Mode m_mode = Mode::Info;
    };

    void OnCreate() override;
    void OnLateFrame() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    void Hide() override;
    bool AndroidFunc_GoBack() override;

    // Back to the menu from an open list, and from there to the world.
    void OnClose();
    // The server has confirmed that they are fonder of the player than before.
    void AffectionUpdate(CharacterAffectionManager::DoingType type, int32_t previous, int32_t affection,
                         bool isNewLevel);
    // That helper becomes their friend: the one of that key, of that kind.
    void OnEquipFriends(const std::string& uid, int32_t key);

    // Those residents come to their side for a picture.
    void OnCallFavoritesCharacter(const std::vector<std::string>& callFavor);

    // Guides that point at something in it.
    void StartCharacterFocusingGuide();
    void StartCharacterInventoryGuide();
    void StartSpecialSkinGuide();
    void StartFootPartsGuide();

    FIELDS_AFTER(UIBase, m_info, m_characterInfo, m_affectionTarget, m_loopGridView, m_animationColumnCount,
                 m_animationSlotPadding, m_animationSlotSize, m_animationPadding, m_partsColumnCount,
                 m_partsSlotPadding, m_partsSlotSize, m_partsPadding)

private:
    // The frame
    void OnSet(Mode mode, CharacterModel& model, bool first);
    void SetMode(bool first);
    void ShowPanels();
    void ShowName();
    void ShowAffection();
    void ShowHelp(bool shown);  // what the energy bar means
    void OnNext();
    void OnPrev();
    void Step(int step);
    void StepToHelper(int step);
    void LookAtResident();
    void LookAtHelper(NpcBaseModel& helper);
    void Leave();
    void CompletedTakeShot(const std::string& path, std::shared_ptr<Texture> picture);

    // Names, hearts, hints and snacks
    void OnChangeNickName();
    void OnBookMark();
    void OnShowAffection();
    void FillNextHeart(bool isNewLevel);
    void SetSpeechBubble(bool on);
    Routine EnergeBarUpdate();
    void ShowEnergy();
    void OnFeeding();
    void OnActiveFeeding();
    void ShowFeeding();

    // Others who come for a picture
    void OpenFavorites();
    void OnPresetChange();
    void OnCancelPreset();
    void Arrange(std::string_view preset, std::string_view icon);
    void DismissFavorites();

    // The lists
    void OnShowAnimations();
    void OnShowColor();
    void OnShowSkin();
    void OnShowHeadParts();
    void OnShowFaceParts();
    void OnShowBackParts();
    void OnShowFootParts();
    void OnShowFriends();
    void OnShowMoreList();
    void OpenList(ListType list);
    SceneObject* OnGetItemByIndex(int index);
    SceneObject* HelperCell(int index);
    void TryMove(int32_t id);  // shows it, and teaches nothing
    void OnPartsLockState(const CharacterModel& model);
    void OnPropOwnedIndicator();
    void SetEquippedSlots();  // what the places of the menu show

    // Putting on and taking off
    void OnEquipParts(int32_t key);
    void OnUnEquipParts(int32_t key);
    void OnEquipSkinColor(int32_t key);
    void OnUnEquipSkinColor(int32_t key);
    void OnEquipAnimation(int32_t key);
    void OnUnEquipAnimation(int32_t key);
    void UnlockParts(CharacterData::PartsField partsID);
    void UnlockList();  // the place of the open one
    void ExplainList();
    void SendDeco(Callback<> confirmed = {});  // and shows it

    // Friends
    void OnEquipFriends(int32_t key);
    Routine OnEquipFriends(int32_t key, Ref<CharacterBaseModel> npc, std::string uid);
    void ShowFriend(bool isNew);
    void OnUnEquipFriends(const std::string& uid, int32_t key);

    // Guides
    void BackToMenu();  // from a list or the camera
    void ExplainFirstCell(int32_t text);

    Ref<CharacterModel> m_model;
    Mode m_mode = Mode::Info;
    FocusType m_focusType = FocusType::Character;
    ListType m_listType = ListType::None;
    std::vector<int32_t> m_datas;                       // what the open list shows: items, or kinds of helpers
    int m_totalSize = 0;                                // as many of them as are shown
    std::variant<int32_t, std::string> m_selectableID;  // an item, or the key of a helper; 0 and "" are none
    std::vector<Ref<UICharacterEquippedSlot>> m_equippedSlots;
    Ref<RecyclingGrid> m_loopGridView;
    // Moves and friends have wide cells, all else narrow ones.
    int m_animationColumnCount = 4;
    glm::vec2 m_animationSlotPadding{0}, m_animationSlotSize{256, 295};
    glm::vec4 m_animationPadding{0};
    int m_partsColumnCount = 5;
    glm::vec2 m_partsSlotPadding{0}, m_partsSlotSize{200, 250};
    glm::vec4 m_partsPadding{0};
    Ref<SceneObject> m_info;           // what surrounds the menu
    Ref<SceneObject> m_characterInfo;  // the name and what belongs to it
    Ref<WorldAnchor> m_affectionTarget;
    Ref<UICameraSelector> m_selector;
    Ref<OpacityGroup> m_group;
    RoutineHandle m_coroutine;  // that of the energy bar
    std::vector<Ref<CharacterModel>> m_callFavoritesCharacters;
    Ref<CeremonyPreset> m_preset;  // how they stand
    size_t m_presetIndex = 0;      // of the next one
    Ref<SpeechBubbleUI> m_speech;
    Ref<OpacityGroup> m_words;  // what it says
};
