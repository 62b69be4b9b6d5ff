#pragma once

#include "player/prop_data.h"

namespace UserData {
// How the player dressed the whale. Only this device knows it.
struct WhaleDeco {
    int32_t m_skinID = 0;          // a colour of the whale, which is also an item; 0 is its own
    bool m_visualChanged = false;  // a level-up gave it another body, and nobody has seen that yet
    PlacedProps<PropData> m_datas;

    void Load();
    void Save() const;
    PropData* FindProp(const std::string& guid) const { return m_datas.Find(guid); }
};
extern std::shared_ptr<WhaleDeco> UserWhaleDeco;
}  // namespace UserData
