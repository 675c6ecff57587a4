/*
 * Checks the queue of short notices by counting steps of the stage, 60 to a second, and looking at
 * which one is on the screen. The helper Show queues a text whose callback writes it into _gone,
 * so that list tells which notices have ended and in which order, while OnScreen tells which one
 * is showing now.
 */
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class NoticeTests : IDisposable
{
    private readonly Stage _stage = new(640, 640) { IsBlind = true };
    private readonly InfoNoticeController _notices;
    private readonly List<string> _gone = [];

    public NoticeTests() => _notices = BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<InfoNoticeController>("notices");

    /// <summary>
    /// Null when no notice is showing, also if some still exist.
    /// </summary>
    private string? OnScreen
    {
        get
        {
            var all = new List<InfoNotice>();
            SceneObject.FindAll(all);
            return all.Find(notice => notice.IsShowing)?.Message;
        }
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>23 characters a second, and at least two seconds; coming and going take 0.2 s each.</summary>
    [Theory]
    [InlineData(10, 2.4)]
    [InlineData(92, 4.4)]
    public void It_stays_as_long_as_it_takes_to_read(int length, double seconds)
    {
        var text = new string('a', length);
        Show(text);
        // For 10 letters the minimum of 2 s counts, with 0.4 s for coming and going: 144 steps. It
        // must be there after 140 and gone after 152. For 92 letters it is 92 / 23 = 4 s, so 264
        // steps, looked at after 260 and 272.
        _stage.Step((int)(seconds * 60) - 4);
        Assert.Equal(text, OnScreen);
        _stage.Step(12);
        Assert.Equal((null, false, 1), (OnScreen, _notices.IsShowing, _gone.Count));
    }

    [Fact]
    public void They_come_one_after_the_other_and_a_withdrawn_one_never()
    {
        var place = _notices.SceneObject.Parent!.AddFilling<Control>("place");
        _notices.Show(InfoNoticeType.MainScreen, "first", place, false, () => _gone.Add("first"));
        Show("second");
        Show("third");
        Show("first");
        _notices.Hide(InfoNoticeType.MainScreen, "second", false);
        _stage.Step(60);

        // Told again, it stays anew.
        _notices.Show(InfoNoticeType.MainScreen, "first", null, true, null);
        // That makes 170 steps. Without being told again, "first" would have ended after 144.
        _stage.Step(110);
        Assert.Equal("first", OnScreen);
        Assert.Equal(8 + 44, _notices.CalculateDisplayArea());
        _stage.Step(60);
        Assert.Equal(("third", 0), (OnScreen, _notices.CalculateDisplayArea()));
        _notices.Hide(InfoNoticeType.MainScreen, "third", true);
        // Two steps are fewer than the 12 that fading out takes, so with true the notice goes at
        // once.
        _stage.Step(2);
        Assert.Equal((false, 0), (_notices.IsShowing, _notices.CalculateDisplayArea()));
        // "first" was asked for three times but ends once, and "second", withdrawn while waiting,
        // does not report at all.
        Assert.Equal(["first", "third"], _gone);
    }

    [Fact]
    public void A_withdrawn_one_that_is_wanted_again_comes_after_all()
    {
        Show("first");
        Show("second");
        _notices.Hide(InfoNoticeType.MainScreen, "second", false);
        Show("second");
        // "first" is over after 144 steps, so "second" has begun.
        _stage.Step(160);
        Assert.Equal("second", OnScreen);
    }

    [Fact]
    public void One_whose_place_is_covered_holds_up_nobody()
    {
        var place = _notices.SceneObject.Parent!.AddFilling<Control>("place");
        _notices.Show(InfoNoticeType.MainScreen, "below the date", place, false, () => _gone.Add("below the date"));
        Show("the disk is full");
        _stage.Step(30);
        place.SceneObject.Active = false;
        _stage.Step(10);
        // After 40 steps the first notice would still have most of its time left; the hidden place
        // ends it early and lets the next one in.
        Assert.Equal("the disk is full", OnScreen);
        Assert.Equal(["below the date"], _gone);

        place.SceneObject.Destroy();
        _stage.Step(200);
        Assert.False(_notices.IsShowing);
    }

    private void Show(string text) => _notices.Show(InfoNoticeType.MainScreen, text, null, false, () => _gone.Add(text));
}
