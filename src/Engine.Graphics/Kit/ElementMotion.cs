using System.Numerics;

namespace Engine.Graphics;

public static class ElementMotion
{
    /// <summary>Lets an element swell by a share of its size and return.</summary>
    public static async Task Pulse(this Element element, float share, float seconds, CancellationToken ct)
    {
        try
        {
            await element.Object.Scene!.Loop.Play(
                seconds,
                t => Scale(1 + share * MathF.Sin(t * MathF.PI)),
                Ease.Linear,
                ct,
                element.Object // The element's own animations, such as a bar's, go on.
            );
        }
        finally
        {
            Scale(1);
        }

        void Scale(float size) => element.Object.Scale = new(new Vector2(size), 1);
    }
}
