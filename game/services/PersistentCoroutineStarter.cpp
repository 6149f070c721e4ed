#include "game/services/PersistentCoroutineStarter.h"

DESCRIBE(PersistentCoroutineStarter, Component)
