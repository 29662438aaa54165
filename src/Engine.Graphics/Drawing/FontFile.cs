using System.Buffers.Binary;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Loads font files. Skia accepts many damaged ones and then draws blanks, so they are checked first.</summary>
public static class FontFile
{
    /// <summary>What the big-endian words of every intact TrueType file add up to.</summary>
    const uint Checksum = 0xB1B0AFBA;

    /// <summary>Returns the typeface, or <c>null</c> after logging that the file is missing or damaged.</summary>
    public static SKTypeface? Load(string path)
    {
        try
        {
            if (Sum(path) == Checksum && SKTypeface.FromFile(path) is { GlyphCount: > 0 } typeface)
                return typeface;
            Log.Error($"[Fonts] {path} is damaged");
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[Fonts] {path} cannot be read: {ex.Message}");
        }
        return null;
    }

    static uint Sum(string path)
    {
        using var file = File.OpenRead(path);
        var buffer = new byte[64 * 1024];
        uint sum = 0;
        while (file.Position < file.Length)
        {
            Array.Clear(buffer);
            file.ReadAtLeast(buffer, buffer.Length, throwOnEndOfStream: false);
            foreach (var word in System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(buffer))
                sum += BitConverter.IsLittleEndian ? BinaryPrimitives.ReverseEndianness(word) : word;
        }
        return sum;
    }
}
