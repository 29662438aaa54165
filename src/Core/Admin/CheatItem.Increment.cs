namespace Core.Admin;

public abstract partial class CheatItem
{
    /// <summary>A number with buttons that change it by steps.</summary>
    public abstract class Increment<T>(T value, Func<T, T> handler, params T[] steps) : CheatItem
        where T : struct
    {
        public T Value
        {
            get;
            set => Change(ref field, value, OnValueChange);
        } = value;
        public Action? OnValueChange { get; set; }
        public Func<T, T> Handler { get; set; } = handler;
        public T[] Steps => steps;
        public int StepCount => Steps.Length;
        public CheatAction Action { get; set; }

        public override CheatAction Execute(object? data)
        {
            Value = Handler((T)data!);
            return Action;
        }

        /// <summary>Returns a step, negated if <paramref name="modified"/> is set.</summary>
        public abstract T GetStep(int idx, bool modified);
    }

    public sealed class IncrementInt(int value, Func<int, int> handler, params int[] steps)
        : Increment<int>(value, handler, steps)
    {
        public override int GetStep(int idx, bool modified) => modified ? -Steps[idx] : Steps[idx];
    }

    public sealed class IncrementFloat(float value, Func<float, float> handler, params float[] steps)
        : Increment<float>(value, handler, steps)
    {
        public override float GetStep(int idx, bool modified) => modified ? -Steps[idx] : Steps[idx];
    }
}
