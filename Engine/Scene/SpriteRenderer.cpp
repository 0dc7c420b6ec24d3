/*
 * Describes the fields of a sprite renderer for templates and keeps each renderer listed while it
 * is active.
 */
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Base/Context.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(SpriteRenderer, Component) {
  c.field("sprite", &Self::sprite).field("colour", &Self::colour);
  c.field("sortingOrder", &Self::sortingOrder).field("glows", &Self::glows);
  c.field("stands", &Self::stands);
}
void SpriteRenderer::becameActive() { the<SpriteRenderers>().add(*this); }
void SpriteRenderer::becameInactive() { the<SpriteRenderers>().remove(*this); }

void SpriteRenderers::add(SpriteRenderer& renderer) {
  renderer.index_ = all_.size();
  all_.push_back(&renderer);
}
void SpriteRenderers::remove(SpriteRenderer& renderer) {
  // The last one fills the gap and takes over its index; if that is `renderer` itself, nothing
  // moves.
  all_[renderer.index_] = all_.back();
  all_[renderer.index_]->index_ = renderer.index_;
  all_.pop_back();
}
}  // namespace eng
