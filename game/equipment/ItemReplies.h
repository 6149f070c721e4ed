// What the backend answers about items that become better.
#pragma once

struct BackendReply;

void LevelUpItemResponse(const BackendReply& reply);
void FuseItemResponse(const BackendReply& reply);
