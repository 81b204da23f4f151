#pragma once
#include <string>

#include "Classes/paying/store_manager.h"
#include "engine/stage/node.h"

class QZItem;

/// Decomposes gear.
class QZDecomposeManager final : public Feature<QZDecomposeManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Decomposes a piece for aura. Returns an empty text, or the reason why not.
  static std::string decompose(QZItem* piece);
  static const char* whyNotDecompose(QZItem* piece);  ///< returns null if it is possible

  /// Decomposes a piece, which costs points. The server decides what the player gets. Returns the reason if the piece
  /// can't be decomposed, otherwise an empty text. A player with too few points is offered some. The waiting indicator
  /// is shown.
  std::string xplode(Node& board, QZItem* piece);
  static QZStoreManager::Price getXplodePrice(const QZItem* piece);

 private:
  Outcome xploded(const Json::Value& reply, QZItem* piece);
};
