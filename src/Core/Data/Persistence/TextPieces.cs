using System.Text;

namespace Core.Data;

/// <summary>
/// A writer that collects its output as a list of strings and keeps long strings by reference, so that writing a
/// large document costs only as much as the parts that changed.
/// </summary>
sealed class TextPieces : TextWriter
{
    const int MinPieceLength = 256;

    readonly List<string> _pieces = [];
    readonly StringBuilder _rest = new();

    public override Encoding Encoding => Encoding.Unicode;

    public override void Write(char value) => _rest.Append(value);

    public override void Write(char[] buffer, int index, int count) => _rest.Append(buffer, index, count);

    public override void Write(ReadOnlySpan<char> buffer) => _rest.Append(buffer);

    public override void Write(string? value)
    {
        if (value is not { Length: >= MinPieceLength })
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
