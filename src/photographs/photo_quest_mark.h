#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

class NewsMark;

// On a button that leads to a camera: its mark shows as soon as the next photograph will be rewarded.
class PhotoQuestMark : public Component {
public:
    void OnFrame() override;

    FIELDS(m_mark)

private:
    Ref<NewsMark> m_mark;
};
