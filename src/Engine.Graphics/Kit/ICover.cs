namespace Engine.Graphics;

/// <summary>A layer that hides everything below it, which is not drawn while the layer is active.</summary>
public interface ICover;
