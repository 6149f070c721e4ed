// Handlers for the backend's replies about crates and other shop purchases.
#pragma once

struct BackendReply;

void CreditKeyResponse(const BackendReply& reply);
void BuyCrateResponse(const BackendReply& reply);
void BuyCratePackResponse(const BackendReply& reply);
void BuyCoinPackResponse(const BackendReply& reply);
void BuyDiamondPackResponse(const BackendReply& reply);
