// Handlers for the backend's replies about upgraded and fused items.
#pragma once

struct BackendReply;

void LevelUpItemResponse(const BackendReply& reply);
void FuseItemResponse(const BackendReply& reply);
