namespace Core.Admin;

public abstract partial class CheatItem
{
    /// <summary>Takes the index of an option; the handler answers the one that holds from now on.</summary>
    public sealed class Dropdown(IEnumerable<string> options, string value, Func<string, string> handler) : CheatItem
    {
        List<string> _options = [.. options];

        public string Value { get; private set; } = value;
        public int ValueIndex => _options.IndexOf(Value);
        public Action? Updated { get; set; }

        public IReadOnlyList<string> GetOptions() => _options;

        public string GetOptionByIndex(int index) => _options.Get(index, "")!;

        /// <summary>The current value stays if it is still one of them.</summary>
        public void UpdateOptions(IEnumerable<string> options)
        {
            _options = [.. options];
            if (ValueIndex < 0)
                Value = "";
            ForceUpdate();
        }

        public void ForceUpdate() => Updated?.Invoke();

        public override CheatAction Execute(object? data)
        {
            Value = handler(_options[(int)data!]);
            return CheatAction.None;
        }
    }
}
