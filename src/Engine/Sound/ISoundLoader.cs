namespace Engine;

/// <summary>Replaces the decoding of sound files. It is optional: without it, each file is decoded when it is loaded.</summary>
public interface ISoundLoader
{
    SoundClip Open(string path);
}
