// What the backend answers about the gift of the day.
#pragma once

#include <vector>

struct BackendReply;
struct FlipRewards;

void DailyGiftResponse(const BackendReply& reply);
void ClaimDailyGiftResponse(const BackendReply& reply);
// The cards that show what a day gives; days count from 1.
std::vector<FlipRewards> GiveDailyGiftReward(int numberOfConsecutiveDays);
