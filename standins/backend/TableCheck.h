// Finds errors in the tables under content/backend before a player does.
#pragma once

class ContentReport;

void CheckTables(ContentReport& report);
// Logs, in one line, the scenes and templates that the tables mention but that don't exist yet.
void LogMissingScenes();
