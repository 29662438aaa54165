namespace Engine.Desktop;

/// <summary>Thrown when no display is available.</summary>
sealed class NoDisplayException(string message) : Exception(message);
