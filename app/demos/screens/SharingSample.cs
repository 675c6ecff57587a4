/*
 * Lets one step through the kinds of SharingTypes and see the picture that is captured for the
 * chosen one. SharingStates gathers the sky data once and turns a kind into a panel state. Share
 * hands that state to the CaptureScreenshotManager, whose callback passes the path of the picture
 * on to SharedCard. The chosen kind lives in a local of Fill that the buttons and local functions
 * share. The Night button changes the program's own night setting, so SharedCard puts the old
 * value back when it is destroyed.
 */
using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Every kind of card that the program shares. "Type" takes the next kind, "Share" makes its picture.</summary>
internal static class SharingSample
{
    private const double Days = 10;

    [Scene("Sharing", "Every card that can be shared")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildUnderSky("Sharing", Fill);

    private static void Fill(SampleRoom room)
    {
        var (settings, type) = (ServiceInitializer.Require<ISkySettings>(), SharingTypes.CalendarEvents);
        var manager = new SceneObject("CaptureScreenshotManager", room.Root.SceneObject).Add<CaptureScreenshotManager>();
        var cards = new SharingStates();
        room.Middle.AddFilling<Sprite>("surface", surface =>
        {
            surface.ShowPlain();
            surface.ColorTag = "PanelColor";
        });
        var text = room.Middle.AddText("type", "", before: it => (it.Anchor, it.DesignSize, it.BorderMin) = ([BOTH_SIDE, MAX_SIDE], new(0, 32), new(16, 0)));
        // The card needs NightMode by the time its OnCreate runs, which remembers the value to put
        // back; hence it is set in the initialiser.
        var card = room.Middle.AddFilling<SharedCard>("card", it => (it.BorderMax, it.NightMode) = (new(0, 32), settings.NightMode));
        room.AddButton("Type", () =>
        {
            // Steps by enum value and wraps from EventMap to None, so a kind with a greater value
            // than EventMap would not be reached. Only the label changes until "Share" is pressed.
            type = type == SharingTypes.EventMap ? SharingTypes.None : type + 1;
            ShowText();
        });
        room.AddButton("Night", () =>
        {
            // The card keeps the colours in which it was made.
            settings.NightMode.Value = !settings.NightMode.Value;
            // Hidden until the new picture arrives: Show turns it on again.
            card.SetActive(false);
            Share();
        });
        room.AddButton("Share", Share);
        Share();

        void ShowText() => text.Text = $"Current sharing type: {type}. ";

        void Share()
        {
            ShowText();
            // Null comes for kinds that Of doesn't know, and also for the two event kinds when the
            // period holds no event.
            if (cards.Of(type) is not { } state)
            {
                manager.Cleanup();
                card.SetActive(false);
                room.Say($"{type} has no card");
                return;
            }

            manager.Capture(state, (success, _, path, _, shared, _) =>
            {
                // The scene may be left meanwhile.
                if (!card.SceneObject.IsAlive())
                    return;
                // Without success the path is not used and the card stays as it was.
                room.Say($"{shared}: {(success ? path : "no picture")}");
                if (success)
                    card.Show(path!);
            });
        }
    }

    /// <summary>What each kind of card is made of.</summary>
    private sealed class SharingStates
    {
        /// <summary>
        /// Taken once, so that the cards describe the same moment however long the scene is open.
        /// </summary>
        private readonly SkyParams _now;

        // Nights are rated by the day to which they belong.
        private readonly SkyParams _today;
        private readonly VisibleTonightParams _tonight;
        private readonly List<CalendarEvent> _events;
        private readonly SolarObject[] _bodies;
        private readonly SolarObject _comet;

        /// <summary>
        /// Expects at least one comet, as First throws without one, and at least one planet, as Of
        /// takes _bodies[0].
        /// </summary>
        public SharingStates()
        {
            var (sky, objects) = (ServiceInitializer.Require<ISkyCore>(), ServiceInitializer.Require<IObjects>());
            _now = sky.SkyParamsProvider().Now;
            // A moment without a time zone gets its day from UTC.
            _today = new(TimeUtils.StartOfDay(_now.Jd, _now.TimeZone ?? AstronomyTimeZoneInfo.Utc), _now);
            _tonight = new(sky.LocationProvider.CurrentLocation, ServiceInitializer.Require<ISkySettings>().LimitMagnitude.Value,
                VisibleTonightTimeInterval.OneDay, VisibleTonightArea.AboveHorizon, Vector2.Zero, Vector2.Zero, null);
            // May be empty: Of checks the count before it takes the first event.
            _events = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(_now.Jd, Days, startDuringPeriod: false);
            _bodies = [.. objects.SkyObjects<SolarObject>(SkyObjectType.Planet)];
            _comet = objects.SkyObjects<SolarObject>(SkyObjectType.Comet).First();
        }

        /// <summary>
        /// Works in two steps, because some kinds depend on something outside their state: the
        /// first switch prepares that, the second builds the state. Call it just before the
        /// capture.
        /// </summary>
        public IPanelState? Of(SharingTypes type)
        {
            switch (type)
            {
                case SharingTypes.CalendarVisibilityCircleChart or SharingTypes.CalendarVisibilityLineChart:
                    // Both charts return the same state with "3", so this setting alone tells them
                    // apart: the line chart sets it to false, the circle chart to true.
                    ServiceInitializer.Require<ICalendarSettings>().IsCircleChartSelected.Value = type == SharingTypes.CalendarVisibilityCircleChart;
                    break;
                case SharingTypes.ObjectFiguresSpace:
                    ServiceInitializer.Require<SpaceCaptureManager>().TimeData = ServiceInitializer.Require<ITimeData>();
                    break;
            }

            // EventInfo and EventFigures share a case and differ by "0" and "1". With no events
            // its guard fails, and both fall through to null.
            return type switch
            {
                SharingTypes.CalendarEvents => new SharingCalendarState(_now, "0"),
                SharingTypes.CalendarMoon => new SharingCalendarState(_now, "1"),
                SharingTypes.CalendarMeteors => new SharingCalendarState(_now, "2"),
                SharingTypes.CalendarVisibilityCircleChart or SharingTypes.CalendarVisibilityLineChart => new SharingCalendarState(_now, "3"),
                SharingTypes.VisibleTonight => new SharingVisibleTonightState(_events, _bodies, _today, _tonight),
                SharingTypes.EventInfo or SharingTypes.EventFigures when _events.Count > 0 =>
                    new SharingEventInfoCardState(_events[0], _now, type == SharingTypes.EventInfo ? "0" : "1", "0", null),
                SharingTypes.ObjectInfo => Object(_bodies[0], "0", "0"),
                SharingTypes.ObjectFiguresAltitude => Object(_bodies[0], "1", "0"),
                SharingTypes.ObjectEventsAndPasses => Object(_bodies[0], "2", "0"),
                SharingTypes.ObjectAllPasses => Object(_bodies[0], "3", "0"),
                SharingTypes.ObjectFiguresMagnitude => Object(_comet, "1", "1"),
                SharingTypes.ObjectFiguresSpace => Object(_comet, "1", "2"),
                SharingTypes.SkyCurve => new SharingSkyCurveState(_now, _bodies[0]),
                _ => null,
            };
        }

        /// <summary>
        /// Fixes what the object cards have in common, so that the cases above differ only in body,
        /// tab and figures: ObjectFiguresSpace is the comet with tab "1" and figures "2".
        /// </summary>
        private SharingObjectInfoCardState Object(SkyObject one, string tab, string figures) => new(one, _now, tab, figures, isViewAllPasses: false);
    }

    /// <summary>Shows a picture file as large as there is room.</summary>
    private sealed class SharedCard : Control
    {
        private Sprite? _picture;
        /// <summary>
        /// The setting as it was when the card was created; OnDestroy writes it back.
        /// </summary>
        private bool _wasNight;

        /// <summary>Is left as it was found.</summary>
        public BoolState NightMode { get; set; } = null!;

        public void Show(string path)
        {
            // A file that can't be decoded leaves the card as it is, with any earlier picture.
            if (Texture.Decode(File.ReadAllBytes(path)) is not { } texture)
                return;
            SetActive(true);
            // The sprite is made for the first picture and reused for later ones.
            _picture ??= SceneObject.AddFilling<Sprite>("picture", it =>
                (it.Material, it.UvSize, it.UvWidth, it.UvHeight) = (Resources.Load<Material>("Materials/Interface/picture"), new(1, 1), 1, 1));
            // The card owns the texture that it shows. The old one is released before it is
            // replaced, or each new capture would leave one behind; OnDestroy releases the last.
            _picture.OptionalTexture?.Dispose();
            _picture.SetTexture(texture, sync: true);
            (_picture.KeepProportions, _picture.InitialSize) = (true, new(texture.Width, texture.Height));
        }

        protected override void OnCreate()
        {
            base.OnCreate();
            _wasNight = NightMode.Value;
            ServiceInitializer.Instance<CalendarMoonPhoto>()?.LoadResources();
        }

        protected override void OnDestroy()
        {
            base.OnDestroy();
            NightMode.Value = _wasNight;
            // The counterpart of LoadResources in OnCreate; the two must stay paired.
            ServiceInitializer.Instance<CalendarMoonPhoto>()?.UnloadResources();
            _picture?.OptionalTexture?.Dispose();
        }
    }
}
