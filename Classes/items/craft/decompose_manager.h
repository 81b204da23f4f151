#pragma once
#include <string>

#include "Classes/paying/store_manager.h"
#include "engine/stage/node.h"

class QZItem;

/// Takes equipment apart.
class QZDecomposeManager final : public Feature<QZDecomposeManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// For aura. Empty, or why it hasn't happened.
  static std::string decompose(QZItem* piece);
  static const char* whyNotDecompose(QZItem* piece);  ///< null: it can be

  /// For points, and whatever the server finds in it. Empty, or why it isn't asked. The player waits meanwhile.
  std::string xplode(Node& board, QZItem* piece);
  static QZStoreManager::Price getXplodePrice(const QZItem* piece);

 private:
  Outcome xploded(const Json::Value& reply, QZItem* piece);
};
