using System.Numerics;
using System.Text;
using Xunit;

namespace Ostrel.Tests;

public class TextMeshTests
{
    private static readonly TextStyle _plain = new(Font.Find("main"), 16);

    public TextMeshTests() => Assert.SkipUnless(Folders.Locate("fonts/main.ttf") != null, "There are no fonts yet.");

    /// <param name="overhang">Some Arabic letters reach below their neighbour.</param>
    [Theory]
    [InlineData("Mars", "main")]
    [InlineData("Άρης", "main")]
    [InlineData("Марс", "main")]
    [InlineData("المريخ", "main", 0.1f)]
    [InlineData("かせい火星", "main+ja")]
    [InlineData("화성", "main+ko")]
    [InlineData("火星", "main+zh_CN")]
    [InlineData("火星", "main+zh_TW")]
    [InlineData("☉☽☿♀♂♃♄♅♆", "main")]
    public void Every_character_is_drawn_between_its_carets(string text, string font, float overhang = 0)
    {
        // Neighbours in different colours, so that the picture tells them apart.
        string[] names = ["#FF0000", "#00FF00", "#0000FF"];
        var tagged = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
            tagged.Append($"<color={names[i % 3]}>{text[i]}</color>");

        using var canvas = new Canvas(400, 60).Flat();
        var mesh = canvas.Put("text", new(-180, 28, 0)).Add<TextMesh>();
        mesh.Text = tagged.ToString();
        foreach (var size in new[] { 10, 16, 40 })
        {
            mesh.Style = new TextStyle(Font.Find(font), size, Rich: true);
            var layout = TextLayout.Of(text, mesh.Style);
            using var picture = canvas.Draw();
            var inked = new bool[text.Length];
            for (var x = 0; x < picture.Width; x++)
            {
                var ink = Column(picture, x);
                for (var color = 0; color < 3; color++)
                {
                    if (ink[color] < 0.3f)
                        continue;
                    var owner = Enumerable.Range(0, text.Length).Where(i => i % 3 == color).FirstOrDefault(i => IsBetweenCarets(i, x + 0.5f - 20), -1);
                    Assert.True(owner >= 0, $"size {size}, column {x - 20}: ink of color {color} outside its characters");
                    inked[owner] = true;
                }
            }
            Assert.All(inked, Assert.True);

            bool IsBetweenCarets(int index, float x)
            {
                var (start, end) = (layout.Cursor(index).X, layout.Cursor(index + 1).X);
                var reach = 1 + (overhang * size);
                return x > MathF.Min(start, end) - reach && x < MathF.Max(start, end) + reach;
            }
        }
    }

    [Fact]
    public void Text_stands_on_whole_pixels_wherever_its_object_is()
    {
        float[] Draw(int width, float x, float y)
        {
            using var canvas = new Canvas(width, 41).Flat();
            var text = canvas.Put("text", new(x, y, 0)).Add<TextMesh>();
            (text.Text, text.Style, text.Anchor) = ("Sirius", _plain, Anchor.MiddleCenter);
            using var picture = canvas.Draw();
            var first = Enumerable.Range(0, width).First(column => Column(picture, column).X > 0);
            return [.. Enumerable.Range(0, 41 * 50).Select(i => Pixel(picture, first + (i % 50), i / 50).X)];
        }

        var expected = Draw(100, 0, 0);
        Assert.Contains(expected, ink => ink > 0.9f);
        Assert.Equal(expected, Draw(101, 0, 0));
        Assert.Equal(expected, Draw(100, 0.3f, 0.2f));
    }

    [Fact]
    public void Lines_stand_apart_as_far_as_told_and_the_anchor_holds()
    {
        using var canvas = new Canvas(100, 200).Flat();
        var text = canvas.Put("text").Add<TextMesh>();
        (text.Text, text.Style, text.Anchor) = ("E\nE\nE", _plain, Anchor.MiddleLeft);
        Assert.Equal([19, 19], Steps());
        text.LineSpacing = 2;
        Assert.Equal([38, 38], Steps());
        text.Factor = 20;
        Assert.Equal([76, 76], Steps());

        int[] Steps()
        {
            using var picture = canvas.Draw();
            var rows = Enumerable.Range(0, 200).Where(row => Enumerable.Range(50, 40).Any(x => Pixel(picture, x, row).X > 0.6f)).ToArray();
            var starts = rows.Where(row => !rows.Contains(row - 1)).ToArray();
            Assert.Equal(3, starts.Length);

            // Capitals reach a little higher than the middle of their line.
            Assert.InRange((rows[0] + rows[^1]) / 2f, 99, 102);
            return [starts[1] - starts[0], starts[2] - starts[1]];
        }
    }

    [Fact]
    public void The_whole_text_fades_with_its_colored_parts()
    {
        using var canvas = new Canvas(60, 40).Flat();
        var text = canvas.Put("text", new(-25, 10, 0)).Add<TextMesh>();
        (text.Text, text.Style) = ("<color=red>■</color>■", _plain with { Rich = true });
        Assert.Equal(new Vector3(1, 1, 1), Brightest());
        text.Color = new(0, 1, 0, 0.5f);
        Assert.Equal(new Vector3(0.5f, 0.5f, 0), Vector3.Round(Brightest() * 100) / 100);

        Vector3 Brightest()
        {
            using var picture = canvas.Draw();
            return Enumerable.Range(0, 60).Select(x => Column(picture, x)).Aggregate(Vector3.Max);
        }
    }

    [Fact]
    public void A_mask_in_the_world_hides_what_lies_outside_its_picture()
    {
        using var canvas = new Canvas(100, 40).Flat();
        var text = canvas.Put("text", new(-45, 15, 0)).Add<TextMesh>();
        (text.Text, text.Style) = ("■■■■■■■■", _plain);
        text.SharedMaterial = Resources.Load<Material>("Materials/TextWithMask");

        // Half of the mask's red channel, from -20 to 10 about a mask that stands 10 further right.
        using var mask = new Texture(1, 1, PixelFormat.Rgba8) { IsData = true };
        new byte[] { 128, 0, 0, 0 }.CopyTo(mask.Pixels());
        text.Material!.Set("_OstrelMask", mask);
        text.Material.Set("_OstrelMask_Rect", new Vector4(-20, -50, 10, 50));
        text.Material.Set("_OstrelMask_ChannelWeights", new Color(1, 0, 0, 0));
        text.Material.Set("_OstrelMask_WorldToMask", Matrix4.Translation(new(-10, 0, 0)));

        using var picture = canvas.Draw();
        var lit = Enumerable.Range(0, 100).Where(x => Column(picture, x).X > 0).ToArray();
        Assert.InRange(lit[0], 40, 44);
        Assert.InRange(lit[^1], 65, 69);
        Assert.Equal(0.5f, lit.Max(x => Column(picture, x).X), 0.01f);
    }

    [Fact]
    public void An_outline_darkens_the_ground_around_the_letters_alone()
    {
        using var canvas = new Canvas(60, 40).Flat();
        canvas.Camera.Background = new(0.5f, 0.5f, 0.5f);
        var text = canvas.Put("text", new(-20, 12, 0)).Add<TextMesh>();
        (text.Text, text.Style) = ("II", _plain);
        Assert.Equal(0.5f, Darkest(), 0.01f);
        text.Material!.Keyword("OUTLINE", true);
        Assert.InRange(Darkest(), 0, 0.2f);

        float Darkest()
        {
            using var picture = canvas.Draw();
            Assert.Equal(0.5f, Pixel(picture, 5, 5).X, 0.01f);
            Assert.Contains(Enumerable.Range(0, 60), x => Pixel(picture, x, 22).X > 0.9f);
            return Enumerable.Range(0, 60).Min(x => Pixel(picture, x, 22).X);
        }
    }

    [Fact]
    public void A_full_atlas_is_packed_anew_before_anything_is_drawn_from_old_places()
    {
        using var canvas = new Canvas(400, 100).Flat();
        GlyphAtlas.Rows = 64;
        var texture = _plain.Font.Material.Texture("_MainTex");
        var kept = canvas.Put("kept", new(-190, 40, 0)).Add<TextMesh>();
        (kept.Text, kept.Style) = ("Kept", _plain);
        var expected = Upper();
        var renewals = 0;
        Font.AtlasChanged += () => renewals++;

        // Each line has other characters, and none of them stays.
        var other = canvas.Put("other", new(-190, 0, 0)).Add<TextMesh>();
        other.Style = _plain;
        for (var i = 0; i < 25; i++)
        {
            other.Text = string.Concat(Enumerable.Range(0, 20).Select(n => (char)('一' + (i * 20) + n)));
            for (var frame = 0; frame < 3; frame++)
                Assert.Equal(expected, Upper());
            Assert.True(InkBelow() > 300, "what found no room is there a frame later");
        }
        Assert.InRange(renewals, 2, 24);
        Assert.Same(texture, _plain.Font.Material.Texture("_MainTex"));

        float[] Upper()
        {
            using var picture = canvas.Draw();
            return [.. Enumerable.Range(0, 400 * 40).Select(i => Pixel(picture, i % 400, 60 + (i / 400)).X)];
        }

        float InkBelow()
        {
            using var picture = canvas.Draw();
            return Enumerable.Range(0, 400 * 50).Sum(i => Pixel(picture, i % 400, i / 400).X);
        }
    }

    /// <summary>The strongest of each colour in a column.</summary>
    private static Vector3 Column(Texture picture, int x)
    {
        var strongest = Vector3.Zero;
        for (var y = 0; y < picture.Height; y++)
            strongest = Vector3.Max(strongest, Pixel(picture, x, y));
        return strongest;
    }

    private static Vector3 Pixel(Texture picture, int x, int y)
    {
        var pixel = picture.Pixels().Slice(((y * picture.Width) + x) * 4, 3);
        return new Vector3(pixel[0], pixel[1], pixel[2]) / 255;
    }
}
