using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The scene in which people try all widgets.</summary>
public class WidgetSceneTests
{
    [Fact]
    public void Every_window_size_shows_the_same_sharp_controls()
    {
        using var stage = Open();
        var sprites = new List<SpriteBase>();
        for (var step = 0; step <= 26; step++)
        {
            // From wide to high in steps of 30 and 4 pixels, and odd sizes in between.
            stage.Resize(1280 - (step * 30) + (step & 1), 800 + (step * 4) - (step % 3));
            stage.Step(8);
            SceneObject.FindAny<BaseInterface>()!.SceneObject.All(sprites, inactive: false);
            foreach (var sprite in sprites.Where(s => s.RoundPixel && s.FinalAlpha > 0))
            {
                var corner = new Vector2(sprite.SceneObject.Position.X + (Screen.Width / 2f), sprite.SceneObject.Position.Y + (Screen.Height / 2f))
                    - (sprite.PixelSize / 2);
                var end = sprite.SceneObject.Get<MeshRenderer>()!.Bounds.Max;
                Assert.True(IsWhole(corner) && IsWhole(new Vector2(end.X + (Screen.Width / 2f), end.Y + (Screen.Height / 2f))),
                    $"{sprite.SceneObject.Path} stands at {corner} in {Screen.Width} x {Screen.Height}");
            }
        }

        Assert.Empty(stage.Failures);
    }

    private static bool IsWhole(Vector2 place) => (place - new Vector2(MathF.Round(place.X), MathF.Round(place.Y))).Length() < 0.01f;

    [Fact]
    public void One_click_makes_everything_red_in_the_same_frame()
    {
        using var stage = Open();
        var button = SceneObject.FindAny("Buttons/content")!.Children[0].Get<Button>()!;
        using var day = stage.Picture();
        Assert.True(Share(day, (r, g, b) => b > r + 8) > 0.1);

        var at = button.PixelPosition + new Vector2(640, 400);
        stage.Point(at.X, at.Y);
        stage.Click(at.X, at.Y);
        using var night = stage.Picture();
        Assert.Equal("night_landscape", Styles.Instance.CurrentModeTag);
        Assert.Equal(0, Share(night, (r, g, b) => g > (r / 2) + 8 || b > (r / 2) + 8));

        stage.Click(at.X, at.Y);
        using var dayAgain = stage.Picture();
        Assert.True(Share(dayAgain, (r, g, b) => b > r + 8) > 0.1);
    }

    [Fact]
    public void In_a_narrow_row_the_button_leaves_all_stars_free()
    {
        using var stage = Open();
        var row = SceneObject.FindAny("ButtonSubmit")!.Parent!;
        var (star, button) = (row.Find("Stars/star4")!.Get<Control>()!, row.Find("ButtonSubmit")!.Get<Control>()!);
        Assert.InRange(button.ScreenMiddle.X - star.ScreenMiddle.X, (button.PixelSize.X + star.PixelSize.X) / 2, 100);
    }

    [Fact]
    public void Arrow_keys_move_the_cards()
    {
        using var stage = Open();
        var card = SceneObject.FindAny("Buttons/content")!.Get<Control>()!;
        var before = card.ScreenMiddle.Y;
        stage.Press(Key.Down);
        Assert.InRange(card.ScreenMiddle.Y - before, 10, 200);
        stage.Press(Key.Up);
        Assert.Equal(before, card.ScreenMiddle.Y);
    }

    [Fact]
    public void Texts_grow_with_the_systems()
    {
        Accessibility.SystemMultiplier = () => 2;
        using var stage = Open();
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        Assert.All(texts.Where(text => text.CharacterSizeTag == "TextSize"), text => Assert.Equal(20, text.BaseCharacterSize));
        Assert.True(texts.Count > 4);
    }

    [Fact]
    public void Opening_and_closing_leaves_nothing_behind()
    {
        using var stage = Open();
        var before = Count();
        for (var i = 0; i < 5; i++)
        {
            Scenes.Loaded.Single(scene => scene.Name == Showcase.Name).Unload();
            stage.Step(2);
            Scenes.Load(Showcase.Name);
            stage.Step(10);
        }

        Assert.Equal(before, Count());
        Assert.Empty(stage.Failures);

        static int Count()
        {
            var all = new List<Component>();
            SceneObject.FindAll(all);
            return all.Count;
        }
    }

    private static Stage Open()
    {
        var stage = new Stage(1280, 800);
        Scenes.Load(Showcase.Name);
        stage.Step(10);
        return stage;
    }

    private static double Share(Texture picture, Func<int, int, int, bool> test)
    {
        var pixels = picture.Pixels();
        var count = 0;
        for (var i = 0; i < pixels.Length; i += 4)
            count += test(pixels[i], pixels[i + 1], pixels[i + 2]) ? 1 : 0;
        return count / (pixels.Length / 4.0);
    }
}
