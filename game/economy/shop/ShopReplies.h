// What the backend answers about crates and whatever else the shop sells.
#pragma once

struct BackendReply;

void CreditKeyResponse(const BackendReply& reply);
void BuyCrateResponse(const BackendReply& reply);
void BuyCratePackResponse(const BackendReply& reply);
void BuyCoinPackResponse(const BackendReply& reply);
void BuyDiamondPackResponse(const BackendReply& reply);
