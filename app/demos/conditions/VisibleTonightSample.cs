/*
 * Asks the program's own provider for the events of a night and shows them in a list under a date
 * bar. The bar's clicks and the two buttons all go through Request, which stores the question and
 * the day offset, updates the bar and the summary, and swaps the list for a wait wheel until the
 * answer comes. The stored pair is also what an answer is checked against, so a late one can't
 * replace a newer one.
 */
using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>What can be seen from Greenwich in one night, or the brightest of three. The bar moves the first night.</summary>
internal static class VisibleTonightSample
{
    private const float BarHeight = 40, LineHeight = 24;

    [Scene("VisibleTonight", "Tonight's list over Greenwich, for one night or three")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("VisibleTonight", Fill);

    private static void Fill(SampleRoom room)
    {
        // The offset counts days from today; Request changes it together with the question.
        var (sky, greenwich, question, dateOffset) = (new SampleSky(), new Location(), new TestBarDataProvider(), 0);
        var provider = ServiceInitializer.Require<IVisibleTonightDataProvider>();
        var asked = Ask(5, VisibleTonightTimeInterval.OneDay);
        var bar = TemplateParts.Create<DateBar>("Templates/Tonight/DateBar", room.Middle, it => it.Anchor = [CENTER, MAX_SIDE])!;

        // The larger view belongs to the screen.
        bar.OpenGridDots!.SceneObject.Destroy();
        // The bar shall not hold on to an object that has just been destroyed.
        bar.OpenGridDots = null;
        var line = new SceneObject("question", room.Middle);
        var summary = line.AddText("text", "", "SecondaryTextColor", "CaptionSize", text => text.HorizontalAlignment = HorizontalAlignment.Center);
        var sum = line.Add<DateBarParams>(it => (it.Anchor, it.DesignSize, it.BorderMax, it.Summary) =
            ([BOTH_SIDE, MAX_SIDE], new(0, LineHeight), new(0, BarHeight), summary));
        // Comes before the first Request, because SetParams raises its event once and keeps
        // nothing for those who listen later.
        sum.Init(question);
        var list = TemplateParts.Create<InfoEventList>("Templates/Rows/InfoEventList", room.Middle, it => it.BorderMax = new(0, BarHeight + LineHeight))!;
        var wait = new SceneObject("wait", room.Middle).Add<SimpleWaitWheel>(it =>
        {
            it.ShowIcon("wait");
            (it.DesignSize, it.ColorTag) = (new(24), "AccentColor");
        });
        // The index is subtracted: with an offset of 3, an index of 1 leads to 2, a day earlier.
        bar.PrevNextClick += index => Request(asked, dateOffset - index);
        bar.ResetClick += () => Request(asked, 0);

        // A click on the date opens a dialog.
        _ = room.Alerts;
        // Both ends are starts of days, yet where the clocks change a day can last 23 hours. Three
        // days are then 2.96, and rounding makes them 3 again.
        bar.DateClick += (jd, now) => Request(asked, now ? 0 : (int)Math.Round(
            TimeUtils.StartOfDay(jd, sky.Now.TimeZone!) - TimeUtils.StartOfDay(TimeUtils.GetNowJD(), sky.Now.TimeZone!)));
        // Keeps the day and changes only the question, as the button below does.
        room.AddButton("Request Day", () => Request(Ask(5, VisibleTonightTimeInterval.OneDay), dateOffset));
        room.AddButton("Request 2 Days", () => Request(Ask(1, VisibleTonightTimeInterval.ThreeDays), dateOffset));
        Request(asked, 0);

        VisibleTonightParams Ask(float magnitude, VisibleTonightTimeInterval nights) =>
            new(greenwich, magnitude, nights, VisibleTonightArea.AboveHorizon, Vector2.Zero, Vector2.Zero, null);

        // Stores the pair before anything else, since the answer may be compared with it as soon
        // as the provider is asked.
        void Request(VisibleTonightParams wanted, int offset)
        {
            (asked, dateOffset) = (wanted, offset);
            var (now, zone) = (TimeUtils.GetNowJD(), sky.Now.TimeZone!);
            // The offset is added before going back to the start of the day, so the night begins
            // at local midnight and not at the present hour.
            var day = new SkyParams(TimeUtils.StartOfDay(now + offset, zone), greenwich, zone);
            bar.UpdateDate(day, now, new(now - 400, day), new(now + 400, day), false, false);
            sum.Night = day;
            question.SetParams(wanted);
            // Hides the old events while their successors are on the way; the callback turns both
            // switches back.
            list.SetActive(false);
            wait.SetActive(true);
            provider.RequestEvents(day, wanted, (param, events) =>
            {
                // Drops an answer that comes after the room is gone or after another request. If
                // the user goes on from day 1 to day 2, the answer for day 1 ends here and the
                // wheel keeps turning.
                if (!room.IsAlive() || wanted != asked || offset != dateOffset)
                    return;
                room.Say($"Received: {param} events: {events.Length}");
                list.SetActive(true);
                wait.SetActive(false);
                list.Init(param, events, sky.Navigator, null);
            });
        }
    }
}
