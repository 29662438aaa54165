using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Smooths the edges in the picture of the <see cref="Camera"/> on its object.</summary>
public sealed class Antialiasing : Component
{
    public const int DefaultMSAA = 0;

    /// <summary>Blurs along the edge that the four diagonal neighbors reveal, as far as the result stays within their range.</summary>
    const string FxaaSource = """
        uniform shader picture;

        float luma(half4 color) {
            // The picture is transparent where the backdrop shows, so coverage counts as contrast too.
            return dot(color.rgb, half3(0.299, 0.587, 0.114)) + color.a;
        }

        half4 main(float2 at) {
            half4 center = picture.eval(at);
            float nw = luma(picture.eval(at + float2(-0.5, -0.5)));
            float ne = luma(picture.eval(at + float2(0.5, -0.5)));
            float sw = luma(picture.eval(at + float2(-0.5, 0.5)));
            float se = luma(picture.eval(at + float2(0.5, 0.5)));
            float low = min(luma(center), min(min(nw, ne), min(sw, se)));
            float high = max(luma(center), max(max(nw, ne), max(sw, se)));
            if (high - low < 0.05) return center;

            float2 along = float2(sw + se - nw - ne, nw + sw - ne - se);
            along = clamp(along / (min(abs(along.x), abs(along.y)) + 1.0 / 128), -8, 8);
            half4 near = (picture.eval(at - along / 6) + picture.eval(at + along / 6)) / 2;
            half4 far = near / 2 + (picture.eval(at - along / 2) + picture.eval(at + along / 2)) / 4;
            return luma(far) < low || luma(far) > high ? near : far;
        }
        """;

    Scene? _scene;

    /// <summary>The multisample modes need a graphics card; without one they change nothing.</summary>
    public enum Algorithm
    {
        None = 0,
        FXAA = 1,
        MSAAx2 = 2,
        MSAAx4 = 3,
        MSAAx8 = 4,
    }

    public Algorithm Mode
    {
        get;
        set
        {
            field = value;
            if (HasObject)
                Setup();
        }
    }

    /// <summary>Applies the mode. The sample count belongs to the scene, so the camera set up last decides it.</summary>
    public void Setup()
    {
        var camera = Object.Get<Camera>() ?? throw new InvalidOperationException($"'{Object.Name}' has no camera");
        var samples = Mode switch
        {
            Algorithm.MSAAx2 => 2,
            Algorithm.MSAAx4 => 4,
            Algorithm.MSAAx8 => 8,
            _ => DefaultMSAA,
        };
        camera.AllowMSAA = samples > 0;
        _scene = Object.Scene;
        _scene?.SampleCount = samples;
        if (Mode == Algorithm.FXAA)
            camera.PostEffect ??= SKRuntimeEffect.CreateShader(FxaaSource, out var errors)
                ?? throw new InvalidOperationException(errors);
        else
            RemoveEffect();
    }

    protected override void Enabled() => Setup();

    protected override void Destroyed()
    {
        RemoveEffect();
        _scene?.SampleCount = DefaultMSAA;
    }

    void RemoveEffect()
    {
        var camera = Object.Get<Camera>();
        camera?.PostEffect?.Dispose();
        camera?.PostEffect = null;
    }
}
