namespace Engine;

/// <summary>Decodes a long sound while it plays, so that it is never in memory as a whole.</summary>
public interface ISoundStream
{
    /// <summary>Fills the buffer with the interleaved samples from a frame on, and with silence after the end.</summary>
    void Read(int frame, Span<short> samples);
}
