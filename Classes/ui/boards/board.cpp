/*
 * Keeps the registry of boards by number. Each Board object enters its row when constructed and
 * puts the previous one back when destroyed; lookups, menus and creation all read the same map.
 */
#include "Classes/ui/boards/board.h"

#include <map>
#include <stdexcept>

#include "Classes/lib/app_core.h"
#include "engine/core/log.h"
#include "engine/stage/node.h"

namespace {

// Created on first use, so that registrations in other files work in whatever order their globals
// are constructed.
std::map<BOARD_ENUM, const Board::Row*>& rows() {
  static std::map<BOARD_ENUM, const Board::Row*> registered;
  return registered;
}

bool isOpen(const Board::Row& board, std::string* why) { return !board.isOpen || board.isOpen(why); }

}  // namespace

Board::Board(Row row) : row_(std::move(row)), before_(rows()[row_.kind]) {
  if (before_ && !row_.replaces) throw std::logic_error("two boards have the number " + std::to_string(row_.kind));
  // The map points into this object, so the row lives only as long as the Board.
  rows()[row_.kind] = &row_;
}
// Without a predecessor this leaves a null entry, which find and all skip.
Board::~Board() { rows()[row_.kind] = before_; }

const Board::Row* Board::find(BOARD_ENUM kind) {
  const auto at = rows().find(kind);
  if (at != rows().end() && at->second) return at->second;
  logUnbuilt("board " + std::to_string(kind));
  return nullptr;
}

Node* Board::create(BOARD_ENUM kind) {
  const Row* board = find(kind);
  return board ? dynamic_cast<Node*>(board->create()) : nullptr;
}

std::vector<const Board::Row*> Board::all() {
  std::vector<const Row*> all;
  for (const auto& [kind, board] : rows())
    if (board) all.push_back(board);
  return all;
}

std::vector<const Board::Row*> Board::shown(std::span<const BOARD_ENUM> menu) {
  std::vector<const Row*> shown;
  for (const BOARD_ENUM kind : menu)
    if (const Row* board = find(kind); board && ::isOpen(*board, nullptr)) shown.push_back(board);
  return shown;
}

bool Board::admits(BOARD_ENUM kind) {
  const Row* board = find(kind);
  std::string why;
  // An unknown board is refused without a tip; an open one is admitted at once.
  if (!board || ::isOpen(*board, &why)) return board;
  appCore().showTip(why.empty() ? "暂未开放" : why);
  return false;
}
