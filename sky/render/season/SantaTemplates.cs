/*
 * Registers builders for the figure's template, its model, its paints and the material of its
 * sparks. Figure makes an object that loads the model by path, and Everything builds that model:
 * Sleigh, Presents, Driver and two calls of Reindeer add shapes to one ToyMesh, which becomes a
 * single mesh with a single texture. A shape takes the paint last chosen with In, so the order of
 * calls matters within a method. The object names set in Everything are those by which
 * SantaSceneObject finds the model and its trails.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the figure of the season: two reindeer before a sleigh with its driver and a full sack, and a trail of sparks behind each runner.</summary>
/// <remarks>It looks along y, and z is up.</remarks>
internal static class SantaTemplates
{
    private const string Model = "Templates/Season/SantaModel", PaintsPath = "Textures/Season/Paints";
    /// <summary>
    /// Distance of a runner from the middle, its height, and the y of its back end. Sleigh draws
    /// with them and Everything puts the trails there, so both move together.
    /// </summary>
    private const float Runner = 0.17f, RunnerFoot = -0.27f, RunnerEnd = -0.78f;
    /// <summary>
    /// Indices into _paints; the order of the two must agree.
    /// </summary>
    private const int Red = 0, Gold = 1, White = 2, Skin = 3, Fur = 4, Horn = 5, Sack = 6, Green = 7, Blue = 8, Dark = 9;

    private static readonly Color[] _paints =
    [
        new(0.85f, 0.09f, 0.09f), new(1, 0.76f, 0.25f), new(1, 0.98f, 0.95f), new(1, 0.76f, 0.62f), new(0.62f, 0.4f, 0.24f),
        new(0.9f, 0.79f, 0.6f), new(0.72f, 0.54f, 0.34f), new(0.12f, 0.52f, 0.26f), new(0.22f, 0.42f, 0.85f), new(0.16f, 0.1f, 0.09f),
    ];

    [Resource("Templates/Season/Santa")]
    private static void Figure(SceneObject root)
    {
        // SantaSceneObject looks for the player and the loader in OnCreate, so both are added
        // before it.
        root.Add<SoundPlayer>().Clip = Resources.Load<SoundClip>("Sounds/Stars/Stars1");
        root.Add<TemplateResourceLoaderObject>(it => (it.SourcePath, it.SourceType) = (Model, ResourceSourceType.EngineResource));
        root.Add<SantaSceneObject>();
    }

    [Resource(PaintsPath)]
    private static Texture Paints()
    {
        // One column for each paint and one row for each shade. ToyMesh aims at the middle of a
        // column and picks the row by the light, so the nearest filter keeps neighbouring paints
        // from mixing.
        const int Shades = 32;
        const float Darkest = 0.5f;
        var texture = new Texture(_paints.Length, Shades, PixelFormat.Rgba8) { Name = "paints", Wrap = Wrap.Clamp, Filter = Filter.Nearest };
        var pixels = texture.Pixels();
        for (var i = 0; i < _paints.Length * Shades; i++)
        {
            // The column is the remainder, the row the quotient. Red 0.85 goes from 0.5 * 255 *
            // 0.85, cut to 108, in row 0 up to 216 in row 31.
            var (paint, light) = (_paints[i % _paints.Length], 255 * float.Lerp(Darkest, 1, i / _paints.Length / (Shades - 1f)));
            ((ReadOnlySpan<byte>)[(byte)(light * paint.R), (byte)(light * paint.G), (byte)(light * paint.B), 255]).CopyTo(pixels[(4 * i)..]);
        }
        texture.Upload();
        return texture;
    }

    [Resource("Materials/Season/Sparks")]
    private static Material Sparks() => new(Shader.Find("dso-model"));

    [Resource(Model)]
    private static void Everything(SceneObject root)
    {
        // The number of paints must be the width of the picture, as ToyMesh divides by it to find
        // a column.
        var figure = new ToyMesh(_paints.Length);
        Sleigh(figure);
        Presents(figure);
        Driver(figure);
        // The two are half a leap apart: one is at its highest, the other at its lowest.
        Reindeer(figure, -0.13f, 0, Dark);
        Reindeer(figure, 0.13f, 0.5f, Red);
        var renderer = CraftMesh.Show(root, figure.Build("sleigh"), new(1, 1, 1), Resources.Load<Texture>(PaintsPath));

        // It is mostly seen from below, where a craft would be dark.
        renderer.SharedMaterial!.Set("_ShadowIntensity", new Vector4(1.2f, 0, 0, 0));
        var model = renderer.SceneObject;
        // SantaSceneObject searches for this very name once the model is loaded.
        model.Name = "santa_model";
        foreach (var (name, x) in (ReadOnlySpan<(string, float)>)[("Particle System Left", -Runner), ("Particle System Right", Runner)])
            new SceneObject(name, model) { LocalPosition = new Vector3(x, RunnerEnd, RunnerFoot) }.Add<ParticleTrail>();
    }

    private static void Sleigh(ToyMesh figure)
    {
        // The back is high, the front curls.
        figure.In(Red).Board(0, 0.36f, new(-0.74f, -0.02f, 0.22f), new(-0.68f, -0.1f, 0.18f), new(-0.6f, -0.14f, 0.04f), new(-0.2f, -0.14f, 0),
            new(-0.1f, -0.1f, 0), new(-0.04f, 0, 0.06f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // In each edge the first number is y, then come the lower and the upper height. The
            // side reaches from 0.17 to 0.2 on x and the floor to 0.18, so they overlap and leave
            // no gap.
            figure.In(Red)
                .Board(side * 0.185f, 0.03f, new(-0.78f, 0.12f, 0.34f), new(-0.73f, -0.02f, 0.34f), new(-0.66f, -0.1f, 0.28f), new(-0.55f, -0.15f, 0.16f),
                    new(-0.4f, -0.16f, 0.09f), new(-0.22f, -0.15f, 0.08f), new(-0.1f, -0.1f, 0.12f), new(-0.02f, 0, 0.2f), new(0.02f, 0.1f, 0.2f));
            // The first limb follows the upper edge of the side a little above it and curls in at
            // the front. The second is the runner, and its first place is where a trail begins.
            figure.In(Gold).Limb(0.016f, 0.014f, new(side * 0.19f, -0.8f, 0.3f), new(side * 0.19f, -0.76f, 0.36f), new(side * 0.19f, -0.66f, 0.29f),
                new(side * 0.19f, -0.54f, 0.165f),
                new(side * 0.19f, -0.4f, 0.1f), new(side * 0.19f, -0.22f, 0.085f), new(side * 0.19f, -0.1f, 0.125f), new(side * 0.19f, 0, 0.21f),
                new(side * 0.19f, 0.05f, 0.2f), new(side * 0.19f, 0.05f, 0.15f), new(side * 0.19f, 0.02f, 0.15f))
                .Limb(0.018f, 0.014f, new(side * Runner, RunnerEnd, RunnerFoot), new(side * Runner, -0.4f, RunnerFoot), new(side * Runner, -0.02f, RunnerFoot),
                    new(side * Runner, 0.12f, -0.2f), new(side * Runner, 0.15f, -0.08f), new(side * Runner, 0.08f, -0.03f), new(side * Runner, 0.05f, -0.09f));
            // Still in gold. The struts end at -0.1, above the lower edge of the sleigh, so their
            // tops sink into it.
            foreach (var y in (ReadOnlySpan<float>)[-0.6f, -0.35f, -0.12f])
                figure.Limb(0.012f, 0.012f, new(side * Runner, y, RunnerFoot), new(side * Runner, y, -0.1f));
        }
    }

    private static void Presents(ToyMesh figure)
    {
        figure.In(Sack).Ball(new(0, -0.62f, 0.27f), new(0.15f, 0.12f, 0.19f)).Limb(0.06f, 0.09f, new(0, -0.62f, 0.42f), new(0, -0.62f, 0.5f));
        figure.In(Green).Board(-0.04f, 0.1f, new(-0.67f, 0.46f, 0.58f), new(-0.58f, 0.46f, 0.58f));
        // The ribbon has the same middle as its box but is narrower, and stands out by 0.004 at
        // the back, the front and the top, so that it shows there. The white one does the same for
        // the blue box.
        figure.In(Gold).Board(-0.04f, 0.02f, new(-0.674f, 0.46f, 0.584f), new(-0.576f, 0.46f, 0.584f));
        figure.In(Blue).Board(0.06f, 0.07f, new(-0.66f, 0.44f, 0.54f), new(-0.58f, 0.44f, 0.54f));
        figure.In(White).Board(0.06f, 0.016f, new(-0.664f, 0.44f, 0.544f), new(-0.576f, 0.44f, 0.544f));
    }

    /// <summary>He waves with one hand and holds the reins in the other.</summary>
    private static void Driver(ToyMesh figure)
    {
        figure.In(Red).Ball(new(0, -0.35f, 0.17f), new(0.14f, 0.13f, 0.17f));
        // A flat ball slightly wider than the body, so that only a belt shows.
        figure.In(Dark).Ball(new(0, -0.35f, 0.14f), new(0.143f, 0.134f, 0.025f));
        figure.In(Gold).Ball(new(0, -0.22f, 0.14f), new(0.03f, 0.015f, 0.025f));
        figure.In(White).Ball(new(0, -0.345f, 0.31f), new(0.095f, 0.09f, 0.03f));
        figure.In(Skin).Ball(new(0, -0.33f, 0.39f), new(0.078f, 0.075f, 0.085f)).Ball(new(0, -0.25f, 0.39f), new(0.018f, 0.018f, 0.016f));
        figure.In(White).Ball(new(0, -0.285f, 0.335f), new(0.072f, 0.055f, 0.075f)).Ball(new(-0.025f, -0.256f, 0.367f), new(0.03f, 0.014f, 0.013f))
            .Ball(new(0.025f, -0.256f, 0.367f), new(0.03f, 0.014f, 0.013f));
        // At this spot the face ends at about y = -0.262, so the eyes are sunk roughly to their
        // middle. Moving the head means moving them as well.
        figure.In(Dark).Ball(new(-0.028f, -0.26f, 0.41f), new(0.009f)).Ball(new(0.028f, -0.26f, 0.41f), new(0.009f));

        // The wind of the flight bends his hat.
        figure.In(Red).Limb(0.074f, 0.016f, new(0, -0.34f, 0.44f), new(0, -0.37f, 0.53f), new(0, -0.46f, 0.58f), new(0, -0.55f, 0.56f));
        figure.In(White).Ball(new(0, -0.335f, 0.44f), new(0.088f, 0.086f, 0.024f)).Ball(new(0, -0.57f, 0.55f), new(0.032f));

        figure.In(Red).Limb(0.045f, 0.036f, new(0.11f, -0.35f, 0.25f), new(0.2f, -0.34f, 0.3f), new(0.25f, -0.33f, 0.42f))
            .Limb(0.045f, 0.036f, new(-0.11f, -0.34f, 0.25f), new(-0.16f, -0.24f, 0.18f), new(-0.1f, -0.14f, 0.18f));
        figure.In(White).Ball(new(0.253f, -0.33f, 0.43f), new(0.043f, 0.043f, 0.018f)).Ball(new(-0.095f, -0.13f, 0.18f), new(0.03f, 0.02f, 0.042f));
        // The second mitten is centred on the place where the reins of both reindeer end.
        figure.In(Green).Ball(new(0.262f, -0.33f, 0.475f), new(0.036f, 0.028f, 0.042f)).Ball(new(-0.08f, -0.1f, 0.18f), new(0.034f));
    }

    /// <param name="figure">To which it belongs.</param>
    /// <param name="x">Its place in the team.</param>
    /// <param name="gait">Where it is in its leap, 0 to 1.</param>
    /// <param name="nose">Its paint.</param>
    private static void Reindeer(ToyMesh figure, float x, float gait, int nose)
    {
        const float Y = 0.48f;
        // A gait of 0 lifts the body by 0.02, 0.25 leaves it level and 0.5 lowers it by 0.02.
        var rise = 0.02f * MathF.Cos(gait * MathF.Tau);
        figure.In(Fur).Ball(At(0, 0, 0), new(0.07f, 0.15f, 0.076f)).Ball(At(0, 0.08f, 0.01f), new(0.064f, 0.075f, 0.083f))
            .Limb(0.055f, 0.038f, At(0, 0.1f, 0.02f), At(0, 0.16f, 0.07f), Head(0, -0.03f, -0.02f))
            .Ball(Head(0, 0, 0), new(0.04f, 0.06f, 0.042f)).Ball(Head(0, 0.047f, -0.015f), new(0.027f, 0.036f, 0.027f));
        figure.In(nose).Ball(Head(0, 0.08f, -0.008f), new(nose == Red ? 0.02f : 0.013f));
        figure.In(White).Ball(At(0, -0.15f, 0.03f), new(0.02f, 0.03f, 0.028f)).Ball(At(0, 0.13f, -0.005f), new(0.04f, 0.04f, 0.055f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The fore legs reach out while the hind legs push.
            var swing = 0.03f * MathF.Sin((gait + (side * 0.08f)) * MathF.Tau);
            // Fore legs add the swing and hind legs subtract it, so a positive one stretches both
            // outward. At gait 0 it is about 0.014 on one side and -0.014 on the other.
            figure.In(Fur)
                .Limb(0.028f, 0.013f, At(side * 0.035f, 0.1f, -0.03f), At(side * 0.04f, 0.17f + swing, -0.09f), At(side * 0.04f, 0.2f + swing, -0.17f))
                .Limb(0.034f, 0.013f, At(side * 0.035f, -0.09f, -0.02f), At(side * 0.04f, -0.13f - swing, -0.1f), At(side * 0.04f, -0.22f - swing, -0.16f))
                .Limb(0.016f, 0.006f, Head(side * 0.03f, -0.035f, 0.025f), Head(side * 0.065f, -0.05f, 0.04f));
            // Hooves repeat the swing of the legs above, or they would come off the feet.
            figure.In(Dark).Ball(At(side * 0.04f, 0.203f + swing, -0.185f), new(0.015f, 0.017f, 0.015f))
                .Ball(At(side * 0.04f, -0.23f - swing, -0.172f), new(0.015f, 0.017f, 0.015f))
                .Ball(Head(side * 0.031f, 0.017f, 0.013f), new(0.007f));
            // The first tine starts at the second place of the main beam, which the curve passes
            // through exactly.
            figure.In(Horn).Limb(0.011f, 0.005f, Head(side * 0.018f, -0.03f, 0.035f), Head(side * 0.06f, -0.065f, 0.1f), Head(side * 0.075f, -0.065f, 0.17f),
                    Head(side * 0.05f, -0.035f, 0.22f))
                .Limb(0.008f, 0.004f, Head(side * 0.06f, -0.065f, 0.1f), Head(side * 0.07f, -0.02f, 0.135f))
                .Limb(0.008f, 0.004f, Head(side * 0.074f, -0.065f, 0.15f), Head(side * 0.11f, -0.065f, 0.2f));
        }

        // A collar with a bell, and the reins.
        figure.In(Red).Ball(At(0, 0.125f, 0.04f), new(0.055f, 0.022f, 0.062f));
        figure.In(Gold).Ball(At(0, 0.16f, -0.01f), new(0.015f));
        // The first two places move with the animal, the last two are fixed to the sleigh and take
        // no part in the rise. For x = 0.13 the second lies at 0.13 - 0.039 = 0.091, nearer the
        // middle; the sign of x mirrors this for the other animal. The second strap runs along the
        // outer flank to the front of the runner on the same side.
        figure.In(Dark).Limb(0.005f, 0.005f, Head(0, 0.025f, -0.035f), At(-x * 0.3f, 0.02f, 0.1f), new(x * 0.2f, 0.1f, 0.12f), new(-0.08f, -0.1f, 0.18f))
            .Limb(0.007f, 0.007f, At(x * 0.35f, 0.1f, -0.02f), At(x * 0.4f, -0.15f, -0.04f), new(Math.Sign(x) * Runner, 0.13f, -0.1f));

        // Built on At, so the head rises with the body: for x = -0.13 and gait 0 its middle is
        // (-0.13, 0.705, 0.165).
        Vector3 Head(float right, float along, float up) => At(right, 0.225f + along, 0.145f + up);

        Vector3 At(float right, float along, float up) => new(x + right, Y + along, up + rise);
    }
}
