// Finds what is wrong with the tables below content/backend before a player does.
#pragma once

class ContentReport;

void CheckTables(ContentReport& report);
// Scenes and models that the tables name and nobody has made yet, as one line in the log.
void TellMissingScenes();
