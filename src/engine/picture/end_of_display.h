#pragma once

// From now on the game quits when its display ends, as it does under some logouts. By default it would just be gone.
void QuitWithDisplay();
