namespace Core.Admin;

public abstract partial class CheatItem
{
    /// <summary>A list of options. The handler receives the chosen option and returns the one to show.</summary>
    public sealed class Dropdown(IEnumerable<string> options, string value, Func<string, string> handler) : CheatItem
    {
        List<string> _options = [.. options];

        public string Value { get; private set; } = value;
        public int ValueIndex => _options.IndexOf(Value);
        public Action? Updated { get; set; }

        public IReadOnlyList<string> GetOptions() => _options;

        public string GetOptionByIndex(int index) => _options.Get(index, "")!;

        /// <summary>Replaces the options, keeping the current value if it is still among them.</summary>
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
