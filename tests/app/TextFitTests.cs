/*
 * Builds each screen from its template, lets the stage run some frames, and then measures the
 * texts in it. The Look methods bring something into view and hand its root to Check, which tests
 * each visible text by CheckWhole and then the texts against one another. Faults don't stop the
 * run: they gather in _faults, marked with _language, and the test fails once at the end with the
 * whole list. The window's size is shared state too, so the loop over the languages sets it back
 * to 500 by 900 before the next round.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.PhotoEditor;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.NoctovaPro.UI.Controls.Notifications;
using Ostrel.Orvid;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Menus, dialogs and pickers in a narrow window with the largest texts: nothing is cut, nothing lies over its neighbour, no key is seen.</summary>
public sealed partial class TextFitTests : IDisposable
{
    private readonly Stage _stage = new(500, 900, draw: false) { SkipsPictures = true };
    private readonly List<string> _faults = [];
    private string _language = "";

    /// <summary>
    /// The multiplier is set before anything is loaded, so that the interface starts with the
    /// largest letters. The place can be set only when the sky is there, therefore the wait for
    /// both scenes and the viewer comes first.
    /// </summary>
    public TextFitTests()
    {
        Accessibility.SystemMultiplier = () => FontSizeAccessibility.MaxMultiplier;
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = new(-24.6275, -70.4042, 2635, "America/Santiago", Location.Type.User);
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void All_texts_fit_in_every_language()
    {
        foreach (var language in new[] { "en", "de", "es", "fr", "it", "ja", "ko", "nl", "pt", "ru", "zh", "zh_CN" })
        {
            // Localization and Font each hold a language of their own, and both must change
            // together; _language only marks the faults.
            Localization.ActiveLanguage = Font.Language = _language = language;
            foreach (var menu in new[] { "MainMenu", "GeneralMenu", "SettingsMenu", "SkyMenu", "ToolsMenu", "CreditsMenu", "LanguageMenu" })
                Look(menu, new SkyMenuState(NavigationSource.Menu, 0));
            Look(nameof(CalibrationPanel), new CalibrationPanelState(NavigationSource.Menu));
            LookAtReminders();
            Look(nameof(LocationPickPanel), new LocationPickPanelState(NavigationSource.Menu));
            Look(nameof(LocationSearchPanel), new LocationSearchPanelState(_ => { }, NavigationSource.Button));
            Look(nameof(LocationCoordinatePanel), new LocationCoordinatePanelState(_ => { }, NavigationSource.Button));
            Look(nameof(LocationTimezonePanel), new LocationTimezonePanelState(_ => { }, "America/Argentina/Buenos_Aires", NavigationSource.Button));
            Look(nameof(NxProEmailSubscriptionView), new EmailSubscriptionState(NavigationSource.Menu, new Service.Core.StatesProvider()));
            Look(nameof(TutorialsPanel), new TutorialsState(NavigationSource.Menu, 0));
            var tutorials = ServiceInitializer.Instance<IExperienceProvider>()!;
            foreach (var tag in tutorials.Experience!.TutorialsTags)
                Look(nameof(InstructionsPanel), new InstructionsState(NavigationSource.Item, tutorials, tutorials.Experience.Tutorial(tag)!, 0));
            Look(nameof(LocationCheckerPanel), new LocationCheckerState());
            Look(nameof(IntroPanel), new IntroPanelState());
            LookAtDialogs();
            // The editor and the sheet of tonight are looked at in 420 pixels, the editor also in
            // 1200. Faults among its settings carry the width, so the two rounds can be told
            // apart.
            _stage.Resize(420, 900);
            LookAtPhotoEditor();
            LookAtKindsOfTonight();
            _stage.Resize(1200, 800);
            LookAtPhotoEditor();
            _stage.Resize(500, 900);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>
    /// The state is set before the first frame, so that the panel is filled when it is measured. A
    /// menu's list shows only a part of itself, so it is scrolled to each further section and
    /// checked again; section 0 is what the first check saw. The panel is destroyed at the end, so
    /// that screens don't pile up under the one interface.
    /// </summary>
    private void Look(string name, IPanelState state)
    {
        var panel = TemplateParts.Create<Panel>($"Templates/Panels/{name}", SceneObject.FindAny<BaseInterface>()!.SceneObject)!;
        ((INavigationPanel)panel).SetState(state, () => { });
        _stage.Step(5);
        Check(name, panel.SceneObject);
        if (panel is MenuBase { CurrentTab.Content: NewMenuList list })
            for (var section = 1; section < list.SectionCount(); section++)
            {
                list.ScrollToItem(section, 0, false);
                _stage.Step(3);
                Check(name, panel.SceneObject);
            }
        panel.SceneObject.Destroy();
        _stage.Step();
    }

    /// <summary>Without any, and with one whose orbit is out of date.</summary>
    private void LookAtReminders()
    {
        Look(nameof(NotificationsPanel), new NotificationsPanelState(NavigationSource.Menu));
        var (place, row) = (ServiceInitializer.Instance<ISkyCore>()!.LocationProvider,
            TemplateParts.Create<NotificationCell>("Templates/Rows/AutoNotificationCell", SceneObject.FindAny<BaseInterface>()!.SceneObject)!);
        var station = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Satellite, 25544);
        // The cell stands here without a list to place it, so it gets an anchor and a size of its
        // own.
        row.Anchor = [AnchorRule.CENTER, AnchorRule.CENTER];
        row.DesignSize = new(500, 96);
        // The -1 is a Julian day, more than six thousand years back.
        row.UpdateCell(new("ISS", new(-1, place.CurrentLocation, place.TimeZone), station, NotificationType.Object_Rise) { IsAutomatic = true });
        _stage.Step(5);
        Check(nameof(NotificationCell), row.SceneObject);
        row.SceneObject.Destroy();
        _stage.Step();
    }

    private void LookAtDialogs()
    {
        var dialogs = SceneObject.FindAny<AlertController>()!;
        var (now, mars) = (ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Current,
            ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, 4)!);
        var tomorrow = new SkyParams(now.Jd + 1, now.Location!, now.TimeZone!);
        var reminder = new Notification("x", tomorrow, mars, NotificationType.Object_Rise) { AlertTime = 1440 };
        foreach (var (name, open) in new (string, Action)[]
        {
            ("time", () => dialogs.SetTime(now, null, true)),
            ("date", () => dialogs.SetDate(now, null, true, null, null)),
            ("date and time", () => dialogs.SetDateTime(now, true, null, true, null, null)),
            ("new reminder", () => dialogs.CreateReminder(reminder, _ => { })),
            ("reminder", () => dialogs.EditReminder(reminder, null)),
            ("its time has come", () => dialogs.CreateLocalNotification(reminder, _ => { })),
            ("delete reminder", () => dialogs.DeleteReminder(reminder, null)),
            ("too late", dialogs.NotificationBellDisabled),
            ("other place", () => dialogs.ChangeTimeLocationAlert(_ => { })),
            ("no passes", () => dialogs.SelectNoPassesObjectAlert(mars, _ => { })),
            ("no device place", () => dialogs.DeleteAutoRemindersWithGpsLocation(_ => { })),
            ("coordinates", () => dialogs.SetCoordinates(now.Location!, null, null)),
            ("favourites", () => dialogs.MaxNumberOfFavorites(100)),
            ("no sensors", () => dialogs.OrvidError(OrvidError.NoSensors, null)),
            ("no compass", () => dialogs.OrvidError(OrvidError.NoCompass, null)),
            ("calibration", () => dialogs.OrvidError(OrvidError.LowAccuracy, null)),
            ("no camera", () => dialogs.OrvidError(OrvidError.CameraUnavailable, null)),
            ("vibration", () => dialogs.ShowTurnOffVibrationAlert(null)),
            ("gallery", () => dialogs.RequestPermissionToSaveInGallery(_ => { })),
        })
        {
            open();
            _stage.Step(30);
            // The open alert is taken for the one just asked for, which holds because each is
            // closed before the next. One that doesn't open is itself a fault, and the loop goes
            // on with the others.
            var alerts = new List<Alert>();
            SceneObject.FindAll(alerts);
            var alert = alerts.FirstOrDefault(alert => alert.IsOpened);
            if (alert == null)
            {
                _faults.Add($"{_language} {name}: doesn't open");
                continue;
            }

            Check(name, alert.SceneObject);
            // Without this the next search could find this alert instead of its own, and a dialog
            // that fails to open would go unnoticed.
            alert.CloseImmediately();
            _stage.Step(2);
        }
    }

    /// <summary>Between its buttons, the bar of a still narrower window names the open group. Its settings and their choices have names of their own.</summary>
    private void LookAtPhotoEditor()
    {
        var editor = TemplateParts.Create<PhotoEditorTab>("Templates/Photos/Editor", SceneObject.FindAny<BaseInterface>()!.SceneObject,
            it => it.Transition = it.SceneObject.Add<PhotoViewTransitionAnimationController>())!;
        editor.Transition.StartAnimation(1, 0, 0.01f, null);
        foreach (var group in Enum.GetValues<SettingsMode>())
        {
            editor.Buttons.ShowMode(group);
            _stage.Step(5);
            Check(nameof(PhotoEditorTab), editor.Buttons.SceneObject);
        }

        foreach (var tile in editor.Settings.Tiles)
            Check(nameof(PhotoEditorTab), tile.SceneObject);

        editor.Settings.Init(new() { Ar = { ARMode = true } }, isArOn: true);
        // Leaves out the lowest value of SettingsMode; the bar of buttons above was shown in that
        // one too.
        foreach (var group in Enum.GetValues<SettingsMode>().Skip(1))
        {
            editor.Settings.ChangeMode(group);
            _stage.Step(2);
            CheckEnd(editor.Settings.List);
            for (var i = 0; i < MetadataSettingsTables.Of(group).Count; i++)
            {
                editor.Settings.List.ScrollToItem(0, i, false);
                _stage.Step(2);
                // The list is searched anew after each scroll, and a button is known by its
                // translated name. If none or more than one bears it, Single ends the test at once
                // instead of adding a fault.
                var shown = new List<MetadataSettingsButton>();
                editor.Settings.List.SceneObject.All(shown, false);
                var name = Localization.Localize($"PHOTO_VIEW_EDITOR_TAB_{MetadataSettingsTables.Of(group)[i].Name}");
                var setting = shown.Single(it => it.SceneObject.Find("normal")!.Find("title")!.Get<SpriteText>()!.Text == name);
                setting.OnButtonClick!(setting);
                _stage.Step(2);
                CheckWhole($"{nameof(PhotoEditorTab)} {Screen.Width}", editor.Settings.Category.SceneObject);
            }
        }

        editor.SceneObject.Destroy();
        _stage.Step();
    }

    /// <summary>Where a list of icons ends within a name, it ends within the icon too: that tells of more.</summary>
    private void CheckEnd(MetadataSettingsList list)
    {
        // With the end at 420 and a scale of 1, a name that reaches 430 is a fault if its icon's
        // middle is at 400, as 406 is still inside. With the middle at 416 it passes, because 422
        // lies beyond the end.
        var (end, items) = (list.ScreenMiddle.X + (list.PixelSize.X / 2), new List<MetadataSettingsButton>());
        list.SceneObject.All(items, false);
        foreach (var item in items)
        {
            var names = new List<SpriteText>();
            item.SceneObject.All(names, false);
            if (names.Any(name => Box(name).Max.X > end + 1) && item.ScreenMiddle.X + (6 * item.PixelScale) < end)
                Add($"{_language} {nameof(PhotoEditorTab)} {Screen.Width}: \"{names[0].Text}\" is cut by the end of its list");
        }
    }

    /// <summary>The chosen ones have bold names.</summary>
    private void LookAtKindsOfTonight()
    {
        var home = SceneObject.FindAny<BaseInterface>()!.SceneObject.AddFilling<Control>("tonight");
        // Kept inactive until the sheet is built and its styles are set, so that it wakes up with
        // its colours and letter sizes in place.
        home.SceneObject.Active = false;
        var sheet = TonightSheet.Add(home.SceneObject);
        UIUtils.ChangeStyleRecursively(home.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        home.SceneObject.Active = true;
        sheet.GetHeight(home);
        foreach (var (kind, tile) in sheet.Kinds)
        {
            sheet.Displayed = new() { Kind = kind };
            _stage.Step(5);
            Check(nameof(TonightSheet), tile.SceneObject);
        }

        // A part of the sky is named in full: without its end, south-southeast would be south.
        for (var sector = 0; sector < 16; sector++)
        {
            // Sector 7 gives 157.5 degrees, which is south-southeast; sixteen steps of 22.5 go
            // round the whole circle.
            sheet.Params = new(null, 12, VisibleTonightTimeInterval.OneDay, VisibleTonightArea.Direction, new(sector * 22.5f, 45), new(30, 45), null);
            _stage.Step(2);
            Check(nameof(TonightSheet), sheet.DirectionPick.SceneObject);
        }

        home.SceneObject.Destroy();
        _stage.Step();
    }

    /// <summary>
    /// Takes the active texts with more than a trace of opacity and something other than blanks.
    /// Each is tested alone, then for leaving the window at the left or right; above and below
    /// isn't tested.
    /// </summary>
    private void Check(string where, SceneObject root)
    {
        var all = new List<SpriteText>();
        root.All(all, false);

        // The time machine among the hints has a proof of its own.
        var shown = all.Where(text => text.FinalAlpha > 0.01f && text.DisplayString.Trim().Length > 0 && !IsIn<TimeMachine>(text)).ToList();
        foreach (var text in shown)
        {
            CheckWhole(where, text);
            var (min, max) = Box(text);
            if (min.X < 0 || max.X > Screen.Width)
                Add($"{_language} {where}: \"{text.Text}\" leaves the window, {min.X:0} to {max.X:0}");
        }

        // What a list has scrolled away is hidden.
        shown.RemoveAll(text => !IsWhole(text));
        for (var i = 0; i < shown.Count; i++)
            for (var j = 0; j < i; j++)
            {
                // Two boxes share the span from the larger minimum to the smaller maximum, which
                // is negative if they are apart. Texts from 10 to 100 and from 97 to 150 share 3
                // pixels across, and that counts only if they also share more than 5 in height.
                var ((min, max), (otherMin, otherMax)) = (Box(shown[i]), Box(shown[j]));
                var common = Vector2.Min(max, otherMax) - Vector2.Max(min, otherMin);
                if (common.X > 2 && common.Y > 5)
                    Add($"{_language} {where}: \"{shown[i].DisplayString}\" lies over \"{shown[j].DisplayString}\"");
            }
    }

    /// <summary>For what a list shows only in part.</summary>
    private void CheckWhole(string where, SceneObject root)
    {
        // Unlike Check it looks at no window edge and no neighbours, and makes no exception for
        // the time machine.
        var all = new List<SpriteText>();
        root.All(all, false);
        foreach (var text in all.Where(static text => text.FinalAlpha > 0.01f && text.DisplayString.Length > 0))
            CheckWhole(where, text);
    }

    /// <summary>
    /// A text that is nothing but a key, or still has an unfilled %{ in it, wasn't translated. Dots
    /// that end the displayed string but not the text itself stand for a cut. Only without them is
    /// the width compared, in unscaled units: 300 pixels at a scale of 1.5 are 200, and anything
    /// over 201 is too wide. A box without a width sets no limit.
    /// </summary>
    private void CheckWhole(string where, SpriteText text)
    {
        if (Key().IsMatch(text.Text) || text.Text.Contains("%{", StringComparison.Ordinal))
            Fault("isn't translated");
        if (text.DisplayString.EndsWith("...", StringComparison.Ordinal) && !text.Text.EndsWith("...", StringComparison.Ordinal))
            Fault("is cut");
        else if (text.PixelSize.X > 0 && text.RealTextWidth > text.PixelSize.X / text.PixelScale + 1)
            Fault($"is {text.RealTextWidth:0} wide in {text.PixelSize.X / text.PixelScale:0}");

        void Fault(string what) => Add($"{_language} {where}: \"{text.Text}\" {what}");
    }

    /// <summary>
    /// The same text is met again after each scroll and should be listed once.
    /// </summary>
    private void Add(string fault)
    {
        if (!_faults.Contains(fault))
            _faults.Add(fault);
    }

    private static bool IsIn<T>(SpriteText text) where T : Control
    {
        for (var above = text.SceneObject.Parent; above != null; above = above.Parent)
            if (above.Get<T>() != null)
                return true;
        return false;
    }

    /// <summary>
    /// PixelPosition counts from the middle of the screen, so half the height is added: a list 600
    /// high in the middle of 900 reaches from 150 to 750. Within nested lists a text has to be
    /// whole in each of them; only heights are compared.
    /// </summary>
    private static bool IsWhole(SpriteText text)
    {
        var (min, max) = Box(text);
        for (var above = text.SceneObject.Parent; above != null; above = above.Parent)
            if (above.Get<ListControl>() is { } list
                && (min.Y < list.PixelPosition.Y + ((Screen.Height - list.PixelSize.Y) / 2) || max.Y > list.PixelPosition.Y + ((Screen.Height + list.PixelSize.Y) / 2)))
                return false;
        return true;
    }

    /// <summary>Where the letters stand, in pixels from the lower left corner.</summary>
    private static (Vector2 Min, Vector2 Max) Box(SpriteText text)
    {
        var (letters, middle) = (new Vector2(text.RealTextWidth, text.RealTextHeight) * text.PixelScale,
            text.PixelPosition + (new Vector2(Screen.Width, Screen.Height) / 2));
        // The box of a text can be wider than its letters, so their middle moves with the
        // alignment. In a box of 200 pixels around 250, letters 80 wide stand from 150 to 230 at
        // the left and from 270 to 350 at the right.
        middle.X += text.HorizontalAlignment switch
        {
            HorizontalAlignment.Left => (letters.X - text.PixelSize.X) / 2,
            HorizontalAlignment.Right => (text.PixelSize.X - letters.X) / 2,
            _ => 0,
        };
        return (middle - (letters / 2), middle + (letters / 2));
    }

    /// <summary>
    /// Capitals and digits with at least one underscore, from start to end: SKY_MENU matches, GPS
    /// and a sentence with a key in it don't.
    /// </summary>
    [GeneratedRegex("^[A-Z][A-Z0-9]*(_[A-Z0-9]+)+$")]
    private static partial Regex Key();
}
