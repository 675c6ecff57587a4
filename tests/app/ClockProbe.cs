using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class ClockProbe
{
    private static readonly Location NewYork = new(1, "New York", null, "America/New_York", "US", 40.71, -74.01, 10);

    private static string[] Texts(TonightScreen screen)
    {
        var list = screen.List;
        return [.. Enumerable.Range(0, list.SectionCount()).SelectMany(section => Enumerable.Range(0, list.ItemCount(section))
            .Select(index =>
            {
                var row = list.CreateItem(section, index);
                row!.Layout(list);
                var text = row switch
                {
                    ObjectCell cell => cell.textsControl!.nameText.Text + " | " + System.Text.RegularExpressions.Regex.Replace(cell.textsControl.datePhraseText.Text, "<[^>]*>", ""),
                    EventCell cell => cell.textsControl!.nameText.Text + " | " + System.Text.RegularExpressions.Regex.Replace(cell.textsControl.datePhraseText.Text, "<[^>]*>", ""),
                    _ => "?",
                };
                row.SceneObject.Destroy();
                return text;
            }))];
    }

    [Fact]
    public void Tonight()
    {
        string[] fresh, old, open;
        using (var screen = new TonightScreen("2026-11-01 20:00", place: NewYork))
            fresh = Texts(screen);
        using (var screen = new TonightScreen("2026-10-20 20:00", place: NewYork))
        {
            screen.Navigation.Back();
            screen.Settle();
            screen.Stage.Step(12 * 24 * 60, 60);
            screen.Open();
            old = Texts(screen);
            Console.WriteLine("NOW " + WallClock.Utc);
        }
        using (var screen = new TonightScreen("2026-10-31 20:00", place: NewYork))
        {
            screen.Stage.Step(24 * 60, 60);
            screen.Settle();
            open = Texts(screen);
        }
        Console.WriteLine("FRESH\n" + string.Join('\n', fresh));
        Console.WriteLine("OLD - FRESH\n" + string.Join('\n', old.Except(fresh)));
        Console.WriteLine("FRESH - OLD\n" + string.Join('\n', fresh.Except(old)));
        Console.WriteLine("OPEN-FRESH\n" + string.Join('\n', open.Except(fresh)));
        Console.WriteLine("FRESH-OPEN\n" + string.Join('\n', fresh.Except(open)));
    }

    [Fact]
    public void Rows()
    {
        using var screen = new TonightScreen("2027-03-10 12:00");
        var days = ServiceInitializer.Instance<IDayInfoProvider>()!;
        var zone = screen.Sky.LocationProvider.TimeZone;
        var formatter = new DataFormatter(ServiceInitializer.Instance<ISkyObjectsInfoProvider>());
        var watch = System.Diagnostics.Stopwatch.StartNew();
        var bad = 0;
        for (var day = LocalDay.Of(screen.Sky.SkyParamsProvider().Now); day.Number < LocalDay.Of(screen.Sky.SkyParamsProvider().Now).Number + 60; day = day.Add(1))
        {
            var at = new SkyParams(day.Start(zone), screen.Sky.LocationProvider.CurrentLocation, zone);
            days.GetEvents(at, (_, events) =>
            {
                var told = events.Select(e => new AstroDate(LocalEvents.ToldAt(e, at, screen.Sky.Navigator), zone)).ToList();
                if (events.Count > 1)
                    Console.WriteLine($"{told[0].month}-{told[0].day}: " + string.Join(", ", events.Select((e, i) => $"{e.Type} {told[i].hour}:{told[i].minute:00}")));
                for (var i = 1; i < told.Count; i++)
                    bad += told[i].jd < told[i - 1].jd ? 1 : 0;
            });
        }
        Console.WriteLine($"BAD {bad}, ms {watch.ElapsedMilliseconds}");
        watch.Restart();
        var moon = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents(CalendarEventObject.Moon, screen.Sky.TimeProvider.NowJd, 4000, false);
        var n = 0;
        foreach (var e in moon)
            if (LocalEvents.IsToldByPlace(e)) { LocalEvents.ToldAt(e, screen.Sky.SkyParamsProvider().Now, screen.Sky.Navigator); n++; }
        Console.WriteLine($"MOON {moon.Count} events, {n} told, ms {watch.ElapsedMilliseconds}");
    }
}
