namespace Engine.Desktop;

/// <summary>There is nowhere to open a window.</summary>
sealed class NoDisplayException(string why) : Exception(why);
