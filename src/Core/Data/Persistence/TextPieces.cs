using System.Text;

namespace Core.Data;

/// <summary>
/// A text that is never put together: long parts written into it stay the strings they were. So a large document that changed in one
/// place costs the frame no more than that place.
/// </summary>
sealed class TextPieces : TextWriter
{
    const int Long = 256;

    readonly List<string> _pieces = [];
    readonly StringBuilder _rest = new();

    public override Encoding Encoding => Encoding.Unicode;

    public override void Write(char value) => _rest.Append(value);

    public override void Write(char[] buffer, int index, int count) => _rest.Append(buffer, index, count);

    public override void Write(ReadOnlySpan<char> buffer) => _rest.Append(buffer);

    public override void Write(string? value)
    {
        if (value is not { Length: >= Long })
        {
            _rest.Append(value);
            return;
        }
        Close(_rest);
        _pieces.Add(value);
    }

    public string[] Take()
    {
        Close(_rest);
        return [.. _pieces];
    }

    void Close(StringBuilder rest)
    {
        if (rest.Length > 0)
            _pieces.Add(rest.ToString());
        rest.Clear();
    }
}
