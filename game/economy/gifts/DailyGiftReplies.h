// Handles the backend's replies about the daily gift.
#pragma once

#include <vector>

struct BackendReply;
struct FlipRewards;

void DailyGiftResponse(const BackendReply& reply);
void ClaimDailyGiftResponse(const BackendReply& reply);
// Returns the cards for a day's gift; days count from 1.
std::vector<FlipRewards> GiveDailyGiftReward(int numberOfConsecutiveDays);
