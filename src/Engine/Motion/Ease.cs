namespace Engine;

/// <summary>Easing functions. Each maps 0 to 0 and 1 to 1, and clamps its argument to that range.</summary>
public static class Ease
{
    const float Overshoot = 1.70158f,
        OvershootInOut = 1.525f * Overshoot;

    public static float Linear(float t) => Math.Clamp(t, 0, 1);

    public static float InSine(float t) => 1 - MathF.Cos(Linear(t) * MathF.PI / 2);

    public static float OutSine(float t) => MathF.Sin(Linear(t) * MathF.PI / 2);

    public static float InOutSine(float t) => (1 - MathF.Cos(Linear(t) * MathF.PI)) / 2;

    public static float InQuad(float t) => Linear(t) * Linear(t);

    public static float OutQuad(float t) => Out(InQuad, t);

    public static float InOutQuad(float t) => InOut(InQuad, t);

    public static float InCubic(float t) => InQuad(t) * Linear(t);

    public static float OutCubic(float t) => Out(InCubic, t);

    public static float InOutCubic(float t) => InOut(InCubic, t);

    public static float InQuart(float t) => InCubic(t) * Linear(t);

    public static float OutQuart(float t) => Out(InQuart, t);

    public static float InOutQuart(float t) => InOut(InQuart, t);

    public static float InQuint(float t) => InQuart(t) * Linear(t);

    public static float OutQuint(float t) => Out(InQuint, t);

    public static float InOutQuint(float t) => InOut(InQuint, t);

    public static float InExpo(float t) => t <= 0 ? 0 : MathF.Pow(2, 10 * (Linear(t) - 1));

    public static float OutExpo(float t) => Out(InExpo, t);

    public static float InOutExpo(float t) => InOut(InExpo, t);

    public static float InCirc(float t) => 1 - MathF.Sqrt(1 - InQuad(t));

    public static float OutCirc(float t) => Out(InCirc, t);

    public static float InOutCirc(float t) => InOut(InCirc, t);

    public static float InBack(float t) => Back(t, Overshoot);

    public static float OutBack(float t) => Out(InBack, t);

    public static float InOutBack(float t) => InOut(static t => Back(t, OvershootInOut), t);

    public static float InElastic(float t) =>
        t is <= 0 or >= 1
            ? Math.Clamp(t, 0, 1)
            : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.1f) * MathF.Tau / 0.4f);

    public static float OutElastic(float t) => Out(InElastic, t);

    public static float InOutElastic(float t) => InOut(InElastic, t);

    public static float InBounce(float t) => 1 - OutBounce(1 - t);

    public static float InOutBounce(float t) => InOut(InBounce, t);

    public static float OutBounce(float t)
    {
        const float strength = 7.5625f,
            step = 2.75f;
        t = Linear(t);
        return t switch
        {
            < 1 / step => strength * t * t,
            < 2 / step => Bounce(t - 1.5f / step, 0.75f),
            < 2.5f / step => Bounce(t - 2.25f / step, 0.9375f),
            _ => Bounce(t - 2.625f / step, 0.984375f),
        };

        static float Bounce(float offset, float lowest) => strength * offset * offset + lowest;
    }

    /// <summary>Returns the easing with a name such as "InOutCubic", or <c>null</c>.</summary>
    public static Func<float, float>? Find(string name) =>
        typeof(Ease).GetMethod(name, [typeof(float)]) is { IsStatic: true } method
            ? method.CreateDelegate<Func<float, float>>()
            : null;

    /// <summary>Returns a blend of two easings. A missing one counts as linear.</summary>
    public static Func<float, float> Mix(Func<float, float>? a, Func<float, float>? b, float weight) =>
        t => float.Lerp((a ?? Linear)(t), (b ?? Linear)(t), weight);

    static float Back(float t, float overshoot) => InQuad(t) * ((overshoot + 1) * Linear(t) - overshoot);

    static float Out(Func<float, float> ease, float t) => 1 - ease(1 - t);

    static float InOut(Func<float, float> ease, float t) => t < 0.5f ? ease(2 * t) / 2 : 1 - ease(2 - 2 * t) / 2;
}
