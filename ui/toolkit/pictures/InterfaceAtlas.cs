using System.Globalization;
using System.Numerics;

namespace Ostrel;

/// <summary>The icons and shapes of the interface. All lie in one picture, so that sprites which show them are drawn together.</summary>
/// <remarks>They are white and take the sprite's colour. "content/interface" says which there are.</remarks>
public static class InterfaceAtlas
{
    private const string Table = "interface/atlas.tsv";

    private static Dictionary<string, Rect>? _places;

    // Of the whole picture, in design pixels.
    private static Vector2 _size;

    static InterfaceAtlas() => Engine.OnReset(() => _places = null);

    // In design pixels from the upper left corner.
    private static Dictionary<string, Rect> Places => _places ??= Read();

    /// <summary>Lets a sprite show an icon or shape. One that doesn't exist leaves a gap.</summary>
    public static void ShowIcon(this SpriteBase sprite, string name) => Show(sprite, Place(name));

    /// <summary>Lets a sprite be one plain area.</summary>
    public static void ShowPlain(this SpriteBase sprite)
    {
        // A point in its middle: at the edge it would mix with what lies beside it in the atlas.
        var white = Place("white");
        Show(sprite, new(white.X + (white.Width / 2), white.Y + (white.Height / 2), 0, 0));
    }

    /// <summary>Gives a picture the outline of a shape such as "round-8", whose corners keep their size.</summary>
    /// <param name="corners">Their radius.</param>
    public static void ShowThrough(this MaskedSprite sprite, string shape, float corners)
    {
        var place = Place(shape);
        sprite.MaskUvLeft = place.X;
        sprite.MaskUvTop = place.Y;
        sprite.MaskUvWidth = place.Width;
        sprite.MaskUvHeight = place.Height;
        sprite.MaskUvSize = _size;
        sprite.MaskBorderLeft = sprite.MaskBorderRight = sprite.MaskBorderTop = sprite.MaskBorderBottom = corners;
        sprite.SetMaskTexture(Resources.Load<Texture>("Textures/Interface/icons@1"));
    }

    private static Rect Place(string name)
    {
        if (Places.TryGetValue(name, out var place))
            return place;

        // Reported once: from now on it is known as empty.
        Log.Error($"There is no interface picture \"{name}\"");
        return Places[name] = default;
    }

    private static void Show(SpriteBase sprite, Rect place)
    {
        sprite.UvLeft = place.X;
        sprite.UvTop = place.Y;
        sprite.UvWidth = place.Width;
        sprite.UvHeight = place.Height;
        sprite.UvSize = _size;
        if (sprite.Material == null)
            sprite.SetMaterialAsync(Resources.Load<Material>("Materials/Interface/icons@1"));
        else
            sprite.UpdateMesh();
    }

    private static Dictionary<string, Rect> Read()
    {
        var places = new Dictionary<string, Rect>();
        foreach (var line in (Resources.Load<string>(Table) ?? "").Split('\n'))
        {
            if (line.Split('\t') is not [var name, .. var numbers])
                continue;
            var n = Array.ConvertAll(numbers, number => float.Parse(number, CultureInfo.InvariantCulture));
            if (n is [var left, var top, var width, var height])
                places[name] = new(left, top, width, height);
        }

        // The whole picture has no name.
        if (places.Remove("", out var whole))
            _size = new(whole.Width, whole.Height);
        else
            Log.Tell("The interface has no pictures: run \"./run content interface\"");
        return places;
    }

    [Resource("Materials/Interface/icons@1")]
    private static Material At1() => Make("1");

    [Resource("Materials/Interface/icons@1.5")]
    private static Material At1_5() => Make("1.5");

    [Resource("Materials/Interface/icons@2")]
    private static Material At2() => Make("2");

    [Resource("Materials/Interface/icons@2.5")]
    private static Material At2_5() => Make("2.5");

    [Resource("Materials/Interface/icons@3")]
    private static Material At3() => Make("3");

    [Resource("Materials/Interface/icons@4")]
    private static Material At4() => Make("4");

    private static Material Make(string density)
    {
        var material = new Material(Shader.Find("sprite"));
        material.Set("_MainTex", Resources.Load<Texture>($"Textures/Interface/icons@{density}"));
        material.Name = $"icons@{density}";
        return material;
    }
}
