namespace Engine;

/// <summary>Replaces the decoding of sound files. It is optional.</summary>
public interface ISoundLoader
{
    SoundClip Open(string path);
}
