#pragma once

#include "ui/ui_component.h"

class CharacterData;

// A resident in the album, and among the favourites: their face, how fond they are of the player, and what they wear.
// Who is busy is pale. A template may do without the row of what they wear.
class UICharacterBookMarkSlot : public UIComponent {
public:
    // With favorites a tap chooses them: it does what the bookmark does. Else it takes the player to them.
    void Set(const std::string& id, const std::vector<std::string>& marked,
             std::function<void(const std::string&)> editorCallback, bool favorites);
    void SetMarkOn() { SetActive("BookMarkOn", true); }

    void OnCreate() override;

private:
    void ShowWorn(const CharacterData& resident);
    void ShowWornItem(std::string_view place, int32_t itemID);
    void OnClick();
    void OnBookMark();

    std::string m_id;
    std::function<void(const std::string&)> m_editorCallback;
    bool m_favorites = false;
};
