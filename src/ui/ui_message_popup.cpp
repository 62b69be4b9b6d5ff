#include "ui/ui_message_popup.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIMessagePopup);
REGISTER_SCREEN(UISystemMessagePopup);
