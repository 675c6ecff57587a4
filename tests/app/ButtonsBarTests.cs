/*
 * Sets the state of one main bar made from its template, steps frames until it has moved, and then
 * reads places, widths and alpha or clicks its buttons. The constructor turns three click events
 * into words in _told, so the order of the words proves which button answered. xUnit makes a new
 * instance for each test, and with it a new stage and an empty list.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class ButtonsBarTests : IDisposable
{
    private readonly Stage _stage = new(640, 640, draw: false);
    private readonly MainButtonsBar _bar;
    private readonly List<string> _told = [];

    public ButtonsBarTests()
    {
        _bar = TemplateParts.Create<MainButtonsBar>("Templates/MainScreen/ButtonsBar", BaseInterface.Create<BaseInterface>().SceneObject)!;
        _bar.SearchClicked += () => _told.Add("search");
        _bar.PhotoClicked += () => _told.Add("draw");
        _bar.CloseShareClicked += () => _told.Add("erase");
        _stage.Step(3);
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_round_button_grows_out_of_the_bar_and_turns_over()
    {
        var tonight = _bar.VisibleTonightButton.BorderMin.X;
        _bar.State = MainButtonsBarState.ShareAvailable;
        _stage.Step(25);
        Assert.Equal((1, tonight - 24), (_bar.Animator.Background.ShareCutoutProgress, _bar.VisibleTonightButton.BorderMin.X));
        Assert.Equal((_bar.VisibleTonightButton.BorderMin.X, _bar.CalendarButton.BorderMin.X + _bar.CalendarButton.DesignSize.X),
            (_bar.SearchButton.BorderMin.X + _bar.SearchButton.DesignSize.X, _bar.MenuButton.BorderMin.X));
        // The same container is pressed in two states: in ShareAvailable it tells "draw", in Share
        // "erase". The press on the search button then adds nothing, as it has an alpha of 0
        // there.
        Press(_bar.Animator.CenterButtonContainer);
        _bar.State = MainButtonsBarState.Share;
        _stage.Step(25);
        Press(_bar.Animator.CenterButtonContainer);
        Press(_bar.SearchButton);
        Assert.Equal(["draw", "erase"], _told);
        Assert.Equal((248, 0), (_bar.DesignSize.X, _bar.SearchButton.Alpha));

        _bar.State = MainButtonsBarState.Normal;
        _stage.Step(25);
        Assert.Equal((376, 1, tonight), (_bar.DesignSize.X, _bar.SearchButton.Alpha, _bar.VisibleTonightButton.BorderMin.X));
    }

    [Fact]
    public void Hidden_on_its_way_it_has_its_final_look_and_live_buttons()
    {
        _bar.State = MainButtonsBarState.ShareAvailable;
        _stage.Step(5);
        Assert.False(_bar.SearchButton.MouseControl);
        // Five frames are too few for the change to end. Going inactive has to finish it at once,
        // or the bar would come back with a half-open cutout and a dead search button.
        _bar.SetActive(false);
        Assert.Equal(1, _bar.Animator.Background.ShareCutoutProgress);
        _bar.SetActive(true);
        _stage.Step(2);
        Press(_bar.SearchButton);
        Assert.Equal(["search"], _told);
    }

    [Fact]
    public void Its_words_have_room_in_every_language()
    {
        var cut = new List<string>();
        foreach (var language in new[] { "en", "de", "es", "fr", "it", "ja", "ko", "nl", "pt", "ru", "zh", "zh_CN" })
        {
            Localization.ActiveLanguage = Font.Language = language;
            var bar = TemplateParts.Create<MainButtonsBar>("Templates/MainScreen/ButtonsBar", _bar.SceneObject.Parent!)!;
            foreach (var state in new[] { MainButtonsBarState.Normal, MainButtonsBarState.Share })
            {
                bar.State = state;
                _stage.Step(25);
                var words = new List<SpriteText>();
                bar.SceneObject.All(words, false);
                // Without a word of two letters or more the search for cut words would pass on
                // nothing.
                Assert.Contains(words, static word => word.Text.Length > 1);
                cut.AddRange(words.Where(static word => word.DisplayString != word.Text).Select(word => $"{language}: {word.Text}"));
            }
            bar.SceneObject.Destroy();
        }
        Assert.Empty(cut.Distinct());
    }

    private void Press(Control control)
    {
        // PixelPosition counts from the middle of the stage and Click from its corner, hence half
        // of 640: a control at (0, 0) is clicked at (320, 320).
        var at = control.PixelPosition + new Vector2(320, 320);
        _stage.Click(at.X, at.Y);
    }
}
