#pragma once

#include <string>

#include "engine/component.h"
#include "engine/reflect.h"

// On something that a picture alone doesn't explain: a toast says what it is when the player first sees it.
//
//     AdvertisementPassText  passes  FirstWord of=SkipTicket textID=98
class FirstWord : public Component {
public:
    void OnLateFrame() override;
    FIELDS(m_of, m_textID)

private:
    std::string m_of;  // by this name the save file knows that it was told
    int32_t m_textID = 0;
    bool m_isTold = false;
};
