/*
 * Creates and ends engine objects, edits a renderer's list of materials, and writes settings into
 * materials. The creating helpers hand a new object to the caller, and Destroy ends one and
 * returns null for its field. AddMaterial, ReplaceMaterial and RemoveMaterial decide what stays
 * and leave the change of the list to Rewrite. ExecuteInRandomSeed borrows the shared random state
 * for one action and puts it back.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>What many parts of the drawing need of the engine, and small formulas.</summary>
public static partial class Helper
{
    /// <summary>A material of one's own; none, with a line, when the shader is missing.</summary>
    public static Material? CreateTempMaterial(string shaderName)
    {
        if (Shader.Find(shaderName) is { } shader)
            return new Material(shader);
        Log.Error("Failed to find shader: " + shaderName);
        return null;
    }

    public static Texture CreateTempTexture2D(int width, int height, PixelFormat format, bool mips = false) => CreateTexture2D(width, height, format, mips);
    public static Texture CreateTexture2D(int width, int height, PixelFormat format, bool mips = false) => new(width, height, format, mips);

    // The given picture ends, and its place takes the one that comes back.
    public static Texture? RotateClockwise90OnCpu(Texture? tex) => tex?.Turned(Turn.Clockwise);
    public static Texture? Rotate180OnCpu(Texture? tex) => tex?.Turned(Turn.UpsideDown);
    public static Texture? RotateClockwise270OnCpu(Texture? tex) => tex?.Turned(Turn.CounterClockwise);
    public static Texture? FlipVerticalOnCpu(Texture? tex) => tex?.Turned(Turn.MirroredVertically);
    public static Texture? FlipHorizontalOnCpu(Texture? tex) => tex?.Turned(Turn.MirroredHorizontally);

    /// <summary>Ends the object and answers none, to clear the field in the same line.</summary>
    public static T? Destroy<T>(T? o) where T : class
    {
        // Live scene objects and components end through their own Destroy, before the test for
        // IDisposable. Null matches no case, so a field that is already cleared may be passed
        // again.
        switch (o)
        {
            case SceneObject sceneObject when sceneObject.IsAlive():
                sceneObject.Destroy();
                break;
            case Component component when component.IsAlive():
                component.Destroy();
                break;
            case IDisposable disposable:
                disposable.Dispose();
                break;
        }
        return null;
    }

    public static T? AddComponent<T>(SceneObject? sceneObject) where T : Component, new() => sceneObject.IsAlive() ? sceneObject.Add<T>() : null;

    public static T? GetOrAddComponent<T>(SceneObject? sceneObject) where T : Component, new() =>
        sceneObject.IsAlive() ? sceneObject.Get<T>() ?? sceneObject.Add<T>() : null;

    public static SceneObject CreateSceneObject(string name, SceneObject? parent) =>
        CreateSceneObject(name, parent, Vector3.Zero, Quaternion.Identity, Vector3.One);

    public static SceneObject CreateSceneObject(string name, SceneObject? parent, Vector3 localPosition, Quaternion localRotation, Vector3 localScale) =>
        new(name, parent) { LocalPosition = localPosition, LocalRotation = localRotation, LocalScale = localScale };

    /// <summary>
    /// A null or dead component answers false before IsRunning is read.
    /// </summary>
    public static bool Enabled(Component? component) => component.IsAlive() && component.IsRunning;

    /// <summary>Puts the material behind the renderer's others, and drops their gaps.</summary>
    public static void AddMaterial(Renderer? renderer, Material? material)
    {
        // A material already in the list is not added twice, and the list then keeps its gaps too.
        if (renderer.IsAlive() && material != null && !renderer.SharedMaterials.Contains(material))
            Rewrite(renderer, _ => true, material);
    }

    /// <summary>As <see cref="AddMaterial"/>, in the place of those with the same shader.</summary>
    public static void ReplaceMaterial(Renderer? renderer, Material? material)
    {
        // The new material goes to the end: of a, b and c, where b shares its shader, there remain
        // a, c and the new one. If it is already listed, nothing changes.
        if (renderer.IsAlive() && material != null && !renderer.SharedMaterials.Contains(material))
            Rewrite(renderer, other => other.Shader != material.Shader, material);
    }

    public static void RemoveMaterial(Renderer? renderer, Material? material)
    {
        // Takes out each occurrence without ending the material; with null, only the gaps go.
        if (renderer.IsAlive())
            Rewrite(renderer, other => other != material, null);
    }

    public static void SetKeywords(Material? material, IReadOnlyCollection<string> keywords)
    {
        // Compares in order, and assigns only on a difference. This overload replaces the whole
        // set, while the other one switches just the named keywords.
        if (material != null && !material.Keywords.SequenceEqual(keywords))
            material.Keywords = [.. keywords];
    }

    public static void SetKeywords(Material? material, IReadOnlyList<string> keywordsOn, IReadOnlyList<string> keywordsOff)
    {
        if (material == null)
            return;
        foreach (var keyword in keywordsOn)
            material.Keyword(keyword, true);
        // Runs second, so a keyword in both lists ends up off.
        foreach (var keyword in keywordsOff)
            material.Keyword(keyword, false);
    }

    /// <summary>The action draws the same numbers each time, and the others' sequence goes on as if it had drawn none.</summary>
    public static void ExecuteInRandomSeed(int newSeed, Action? action)
    {
        // Taken before seeding, and put back in the finally block even when the action throws.
        var state = RandomSource.State;
        RandomSource.Seed(newSeed);
        try
        {
            action?.Invoke();
        }
        finally
        {
            RandomSource.State = state;
        }
    }

    /// <summary>The picture's place in its texture: left, bottom, right, top from 0 to 1.</summary>
    public static Vector4 CalculateSpriteUV(AtlasImage image)
    {
        if (image.Texture is not { } texture)
            return default;
        var (part, width, height) = (image.Pixels, texture.Width, texture.Height);
        // A part at 64, 0 of 64 by 32 pixels in a texture of 128 by 64 gives 0.5, 0, 1, 0.5.
        return new Vector4(Divide(part.X, width), Divide(part.Y, height), Divide(part.X + part.Width, width), Divide(part.Y + part.Height, height));
    }

    /// <summary>
    /// Sharpness 0 gives g = 0 and the vector 0, 1, 1, 0.75 times strength; sharpness 1 gives g =
    /// 0.9 and the vector -1.8, 0.19, 1.81, 1.5 times strength.
    /// </summary>
    public static void WriteMie(float sharpness, float strength, IReadOnlyList<Material?> materials)
    {
        var p = MathF.Pow(10, sharpness);
        var g = 1 - (1 / p);
        foreach (var material in materials)
            material?.Set("_Mie", new Vector4(-2 * g, 1 - (g * g), 1 + (g * g), 0.75f * (MathF.Log10(p) + 1) * strength));
    }

    public static void WriteRayleigh(float strength, IReadOnlyList<Material?> materials)
    {
        foreach (var material in materials)
            material?.Set("_Rayleigh", strength);
    }

    private static void Rewrite(Renderer renderer, Func<Material, bool> keep, Material? added)
    {
        var materials = renderer.SharedMaterials;
        // Copied in full before the clearing below: a lazy query would read the list after it was
        // emptied. Null slots drop out here.
        List<Material?> kept = [.. materials.Where(material => material != null && keep(material))];
        if (added != null)
            kept.Add(added);
        materials.Clear();
        foreach (var material in kept)
            materials.Add(material);
    }
}
