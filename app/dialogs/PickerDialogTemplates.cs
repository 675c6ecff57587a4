/*
 * Builds the dialogs for a date and time, coordinates and reminders, each from a resource path
 * tied to its builder. A builder hands the scene root to AddDialog, and the callback fills the
 * content area and stores the created controls in the alert's properties, through which the alert
 * reaches them. Heights are added up by hand, so a part that is added or resized needs the content
 * height changed with it. The two reminder dialogs share AddReminder and differ only in their
 * rows.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Dialogs in which something is chosen: a moment, a lead time, a place.</summary>
internal static class PickerDialogTemplates
{
    private const string Alerts = "Templates/Interface/Alerts/";
    private const float Wide = 420;

    /// <summary>
    /// From the top stand the tabs, the picker, a gap of 8 and the reset button, and the content
    /// height is their sum.
    /// </summary>
    [Resource(Alerts + "AlertSetDateTime")]
    private static void SetDateTime(SceneObject root) => root.AddDialog<AlertSetDateTime>(hasCancel: true, alert =>
    {
        // The band is 48 high and the tabs in it 36, which leaves 12 above the picker.
        const float TabsHeight = 48;
        const float ResetHeight = 40;
        // The content needs its height before the picker is created in it, so the height is read
        // from the template first.
        var view = Resources.Load<Template>("Templates/Interface/TimePick")!.Peek<TimePickView>()!.DesignSize.Y;
        var content = alert.AddContent(TabsHeight + view + 8 + ResetHeight);
        var tabs = Resources.Load<Template>("Templates/Interface/Tabs")!.Create(content).Get<AnimatedTabControl>()!;
        (tabs.Anchor, tabs.DesignSize, tabs.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 36), default);
        var picker = Resources.Load<Template>("Templates/Interface/TimePick")!.Create(content).Get<TimePickView>()!;
        (picker.Anchor, picker.BorderMin) = ([BOTH_SIDE, MIN_SIDE], new(0, ResetHeight + 8));
        var reset = Resources.Load<Template>("Templates/Interface/QuietButton")!.Create(content).Get<ButtonDisabled>()!;
        (reset.Anchor, reset.DesignSize) = ([CENTER, MIN_SIDE], new(128, ResetHeight));
        (alert.TabControl, alert.TimePickView, alert.TimeResetButton) = (tabs, picker, reset);
    }, Wide);

    [Resource(Alerts + "AlertSetCoordinates")]
    private static void SetCoordinates(SceneObject root) => root.AddDialog<AlertLocationSetCoordinates>(hasCancel: true, alert =>
    {
        // The content starts with height 0, since only the finished entry tells how high it is;
        // the height is set two steps later. The negative borders let the entry reach 20 beyond
        // the content on both sides.
        var entry = CoordinateTemplates.AddEntry<CoordinateValidatorDMS>(alert.AddContent(0), 0);
        (entry.BorderMin, entry.BorderMax) = (new(-20, 0), new(-20, 0));
        alert.ContentControl!.DesignSize = new(0, entry.DesignSize.Y);
        alert.Coordinates = entry;
    }, Wide);

    [Resource(Alerts + "AlertReminder")]
    private static void Reminder(SceneObject root) => AddReminder(root, isAutomatic: false);

    [Resource(Alerts + "AlertAutoReminder")]
    private static void AutoReminder(SceneObject root) => AddReminder(root, isAutomatic: true);

    [Resource(Alerts + "AlertLocalNotification")]
    private static void LocalNotification(SceneObject root) => root.AddDialog<AlertLocalNotification>(hasCancel: true, alert =>
    {
        // The height holds exactly three lines, one for each text added below; a fourth needs a
        // larger factor.
        var lines = alert.Lines = new(alert.AddContent(3 * DialogLines.Height));
        (alert.ObjectText, alert.CoordinatesText, alert.LocationText) = (lines.Add("object", "TextColor"), lines.Add("coordinates"), lines.Add("location"));
    });

    private static void AddReminder(SceneObject root, bool isAutomatic) => root.AddDialog<AlertReminder>(hasCancel: true, alert =>
    {
        const float FieldHeight = 44;

        // "22 h 55 min"
        const float LeadWidth = 92;
        // An automatic reminder shows object and location; any other also shows date and
        // coordinates.
        var count = isAutomatic ? 2 : 4;
        // Below the field and the rows come a gap of 8, the interval text (40), the slider (40)
        // and the captions (20). Without rows that makes 164, so the automatic dialog is 164 plus
        // two lines high.
        var content = alert.AddContent(FieldHeight + 12 + (count * DialogLines.Height) + 8 + 40 + 40 + 20);
        var field = Resources.Load<Template>("Templates/Interface/TextField")!.Create(content).Get<EditText>()!;
        (field.Anchor, field.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, FieldHeight));
        alert.Edit = field;
        alert.EditFrame = field.SceneObject.AddShape("required", "frame-8", "AlertRequiredField");

        var lines = alert.Lines = new(content, FieldHeight + 12);
        // Date stays unset in the automatic dialog.
        if (!isAutomatic)
            alert.Date = lines.Add("date", "TextColor");
        (alert.ObjectText, alert.LocationText) = (lines.Add("object"), lines.Add("location"));
        // The automatic dialog gets this text too, so the property is filled in both, but it takes
        // no row and isn't counted in the height.
        alert.CoordinatesText = isAutomatic
            ? new SceneObject("coordinates", content).Add<SpriteText>(text => text.Font = InterfaceFonts.Regular)
            : lines.Add("coordinates");
        alert.IntervalText = content.AddText("interval", "", "SecondaryTextColor", before: text =>
        {
            text.Anchor = [BOTH_SIDE, MIN_SIDE];
            text.DesignSize = new(0, 40);
            text.Multiline = true;
            text.RichText = true;
            text.MinCharacterSize = 13;
            // 60 is the captions' 20 plus the slider's 40, so the text stands right above the
            // slider.
            text.BorderMin = new(0, 60);
        });

        var slider = Resources.Load<Template>("Templates/Interface/Slider")!.Create(content).Get<Slider>()!;
        (slider.Anchor, slider.DesignSize, slider.BorderMin, slider.BorderMax) = ([BOTH_SIDE, MIN_SIDE], new(0, 40), new(-14, 20), new(LeadWidth, 0));
        alert.Slider = slider;
        // Caption gives it the full width, and the next lines narrow it to the strip that the
        // slider leaves free at the right. With its bottom at 30 and a height of 20 its middle is
        // at 40, as is that of the slider, which reaches from 20 to 60.
        alert.SliderText = Caption("lead", HorizontalAlignment.Right, 30, 0);
        (alert.SliderText.CharacterSizeTag, alert.SliderText.ColorTag) = ("TextSize", "TextColor");
        (alert.SliderText.Anchor, alert.SliderText.DesignSize, alert.SliderText.MinCharacterSize) = ([MAX_SIDE, MIN_SIDE], new(LeadWidth, 20), 13);

        // Clear of the keyboard's ring round the slider.
        (alert.SliderMin, alert.SliderMax) = (Caption("min", HorizontalAlignment.Left, -4, 0), Caption("max", HorizontalAlignment.Right, -4, LeadWidth + 14));

        // Spans the whole width and places its text by alignment, less the right border. At -4 a
        // caption reaches from 4 below the content to 16, which keeps it 4 under the slider.
        SpriteText Caption(string name, HorizontalAlignment side, float bottom, float right) =>
            content.AddText(name, "", "SecondaryTextColor", "CaptionSize", text =>
            {
                text.Anchor = [BOTH_SIDE, MIN_SIDE];
                text.DesignSize = new(0, 20);
                text.HorizontalAlignment = side;
                text.BorderMin = new(0, bottom);
                text.BorderMax = new(right, 0);
            });
    }, Wide);
}
