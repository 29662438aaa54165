using Engine.Graphics;

namespace Game.Economy.Offers;

/// <summary>Takes clicks and draws nothing itself.</summary>
sealed class ClickArea : Pressable;
