using Xunit;

namespace Ostrel.Tests;

public sealed class EditTextTests : IDisposable
{
    private readonly Stage _stage = new(800, 600);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;
    private readonly List<string> _told = [];

    public EditTextTests() => Dispatcher.Instance?.Ensure();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Typing_shows_and_tells_the_text()
    {
        var field = Add("field");
        _stage.Type("lost");
        Assert.Equal("", field.Text);
        Assert.True(field.PlaceHolder!.SceneObject.Active);

        _stage.Click(400, 300);
        foreach (var text in new[] { "Müns", "ter Я", "日本" })
            _stage.Type(text);
        _stage.Step();
        Assert.Equal(["field focus True", "field Müns", "field Münster Я", "field Münster Я日本"], _told);
        Assert.Equal((false, 1), (field.PlaceHolder.SceneObject.Active, field.ClearButton!.Alpha));

        // The cross at the right end; who clears goes on typing.
        _told.Clear();
        _stage.Click(505, 300);
        _stage.Type("x");
        _stage.Step();
        Assert.Equal(["field ", "field x"], _told);
        With(Key.LeftControl, Key.Z);
        With(Key.LeftControl, Key.Z);
        Assert.Equal("Münster Я日本", field.Text);
    }

    [Fact]
    public void The_old_field_tells_first_and_return_ends_typing()
    {
        var (first, second) = (Add("first"), Add("second", 100));
        _stage.Click(400, 300);
        _stage.Click(400, 350);
        Assert.Equal(["first focus True", "first focus False", "second focus True"], _told);

        second.OnReturn = _ => false;
        _stage.Press(Key.Return);
        Assert.True(second.GetFocus());
        _stage.Step();
        var ring = _root.Find("Lights")!.Find("FieldRing")!;
        Assert.Equal((true, second.PixelSize), (ring.Active, ring.Get<Control>()!.PixelSize));
        second.OnReturn = null;
        _stage.Press(Key.Return);
        Assert.False(second.GetFocus());
        _stage.Step();
        Assert.False(ring.Active);
        first.TurnKeyboard(true);
        first.SetActive(false);
        Assert.Equal(["second focus False", "first focus True", "first focus False"], _told[3..]);
    }

    [Fact]
    public void Keys_select_copy_and_cut()
    {
        var field = Add("field");
        (field.Text, Input.Clipboard) = ("one two three", "");
        field.TurnKeyboard(true);
        With(Key.LeftControl, Key.Left);
        Hold(Key.LeftShift, () => With(Key.LeftControl, Key.Left));
        With(Key.LeftControl, Key.X);
        Assert.Equal(("one three", "two "), (field.Text, Input.Clipboard));
        _stage.Press(Key.Home);
        With(Key.LeftControl, Key.V);
        Assert.Equal("two one three", field.Text);
        With(Key.LeftControl, Key.A);
        _stage.Type("é");
        _stage.Press(Key.Left);
        _stage.Press(Key.Delete);
        Assert.Equal("", field.Text);

        // Whole signs, however many code points those have.
        field.MaxCharacters = 3;
        Input.Clipboard = "a 👩‍🚀b";
        With(Key.LeftControl, Key.V);
        Assert.Equal("a 👩‍🚀", field.Text);
        With(Key.LeftControl, Key.Z);
        Assert.Equal("", field.Text);
        _stage.Type("four");
        Assert.Equal("fou", field.Text);

        // One sign too, but no end of accents.
        field.Text = "";
        Input.Clipboard = "Tü" + new string('\u0301', 1000);
        With(Key.LeftControl, Key.V);
        Assert.Equal("T", field.Text);
    }

    [Fact]
    public void The_pointer_places_the_caret_and_selects()
    {
        var field = Add("field");
        field.Text = "iiii WWWW iiii";
        _stage.Step();
        _stage.Click(485, 300);
        _stage.Type("!");
        Assert.Equal("iiii WWWW iiii!", field.Text);
        _stage.Step(60);

        var left = 292f;
        var width = field.PlaceHolder!.GetTextSizeSimple("iiii WW").X;
        _stage.Click(left + width, 300);
        _stage.Click(left + width, 300);
        _stage.Type("M");
        Assert.Equal("iiii M iiii!", field.Text);
        _stage.Drag(new(left + 1, 300), new(480, 300), 0.2);
        _stage.Press(Key.Backspace);
        Assert.Equal("", field.Text);
    }

    [Fact]
    public void A_long_text_scrolls_with_the_caret_inside_the_field()
    {
        var field = Add("field");
        field.Text = new string('W', 60);
        field.TurnKeyboard(true);
        _stage.Step(2);
        var caret = field.Line!.CaretRect;
        Assert.InRange(caret.X, 470, 484);
        _stage.Press(Key.Home);
        Assert.Equal(292, field.Line.CaretRect.X, 1.0);

        // Both sides of the ring are lit in any case.
        using var picture = _stage.Picture();
        var lit = Enumerable.Range(0, 800).Except([280, 281, 518, 519])
            .Where(x => Enumerable.Range(290, 20).Any(y => picture.Pixels()[((y * 800) + x) * 4] > 150)).ToArray();
        Assert.True(lit[0] >= 291 && lit.Count(x => x is > 300 and < 480) > 100);
        Assert.DoesNotContain(lit, x => x is > 484 and < 490 or > 520);

        // In a tiny window nothing is left between the margins.
        field.DesignSize = new(30, 40);
        _stage.Step();
    }

    [Fact]
    public void Keys_belong_to_the_input_method_while_it_composes()
    {
        var field = Add("field");
        var back = 0;
        HardwareInputManager.BackPressed += () => back++;
        field.Text = "ab";
        field.TurnKeyboard(true);
        _stage.Compose("にほ");
        Assert.Equal(("abにほ", "ab"), (field.Line!.Text, field.Text));
        _stage.Press(Key.Backspace);
        _stage.Press(Key.Return);
        _stage.Press(Key.Escape);
        Assert.Equal(("ab", true, 0), (field.Text, field.GetFocus(), back));
        _stage.Compose("");
        _stage.Type("日本");
        Assert.Equal("ab日本", field.Text);

        // The hint of an empty field doesn't shine through.
        field.Text = "";
        foreach (var composed in new[] { "に", "" })
        {
            _stage.Compose(composed);
            _stage.Step();
            Assert.Equal(composed.Length == 0, field.PlaceHolder!.SceneObject.Active);
        }
    }

    private void With(Key held, Key key) => Hold(held, () => _stage.Press(key));

    private void Hold(Key key, Action action)
    {
        _stage.Hold(key);
        action();
        _stage.Release(key);
        _stage.Step();
    }

    // 240 points wide; its text begins at pixel 292 and ends before 484.
    private EditText Add(string name, float up = 0)
    {
        var field = TemplateParts.Create<EditText>("Templates/Interface/TextField", _root, made =>
        {
            (made.SceneObject.Name, made.BorderMin) = (name, new(0, up));
            made.OnTextChanged = (_, text) => _told.Add($"{name} {text}");
            made.OnFocusChanged = (_, on, _) => _told.Add($"{name} focus {on}");
        })!;
        _stage.Step(2);
        return field;
    }
}
