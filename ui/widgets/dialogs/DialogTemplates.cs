using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The dialogs that most questions need, and the frame for those with contents of their own.</summary>
public static class DialogTemplates
{
    private const float Width = 360;
    private const float MaxHeight = 720;
    private const float Inside = 24;
    private const float ButtonHeight = 40;
    private const float Gap = 8;

    // The title begins at the inner edge and ends 8 above the message, which counts its own top from 10 above that edge.
    private const float TitleArea = 44;
    private const float LineOfTitle = 26;
    private const float AboveMessage = 14;

    /// <summary>Builds a dialog with veil, box, title, message and buttons. What it shows besides belongs into its box.</summary>
    /// <param name="hasCancel">With a way out beside the one that agrees.</param>
    /// <param name="before">Comes last, with all parts set.</param>
    /// <param name="width">Of the box, in points.</param>
    /// <param name="hasOther">It may get a second button that agrees.</param>
    public static T AddDialog<T>(this SceneObject root, bool hasCancel, Action<T>? before = null, float width = Width, bool hasOther = false)
        where T : Alert, new()
    {
        var veil = root.AddFilling<Sprite>("veil", sprite =>
        {
            sprite.ShowPlain();
            sprite.ColorTag = "VeilColor";
        });
        var box = new SceneObject("box", root).Add<Control>(control => control.DesignSize = new(width, MaxHeight));
        box.SceneObject.AddShape("shadow", "shadow", "ShadowColor", shadow => (shadow.BorderMin, shadow.BorderMax) = (new(-16, -20), new(-16, -12)));
        var background = box.SceneObject.AddShape("background", "round-16", "DialogColor");
        box.SceneObject.AddShape("frame", "frame-16", "FrameColor");

        var title = new SceneObject("title", box.SceneObject).Add<Control>(area => (area.Anchor, area.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, TitleArea)));
        var titleText = title.SceneObject.AddText("text", "", sizeTag: "TitleSize", before: text =>
        {
            (text.Font, text.Multiline, text.MinCharacterSize) = (InterfaceFonts.Bold, true, 16);
            (text.BorderMin, text.BorderMax) = (new(Inside, TitleArea - Inside - LineOfTitle), new(Inside));
        });
        var message = box.SceneObject.AddFilling<Control>("message");
        var messageText = message.SceneObject.AddText("text", "", "SecondaryTextColor", before: text =>
        {
            (text.Multiline, text.MinCharacterSize) = (true, 13);
            (text.BorderMin, text.BorderMax) = (new(Inside, (2 * Inside) + ButtonHeight), new(Inside, AboveMessage));
        });
        var buttons = new SceneObject("buttons", box.SceneObject).Add<Control>(area =>
            (area.Anchor, area.DesignSize, area.BorderMin, area.BorderMax) = ([BOTH_SIDE, MIN_SIDE], new(0, ButtonHeight), new(Inside), new(Inside, 0)));
        var cancel = hasCancel ? AddButton(buttons.SceneObject, "QuietButton", Alert.ButtonCancel) : null;
        var other = hasOther ? AddButton(buttons.SceneObject, "QuietButton", Alert.ButtonOther) : null;
        other?.SceneObject.Active = false;
        var ok = AddButton(buttons.SceneObject, "Button", Alert.ButtonOk);

        root.Add<AlertAnimation>(animation => (animation.Background, animation.Box, animation.BoxBackground, animation.BoxAlertContent) =
            ([veil], box, background, [title, message, buttons]));
        return root.Add<T>(alert =>
        {
            // Takes every touch that no button takes, from its first moment on.
            (alert.Anchor, alert.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true);
            (alert.OpeningTime, alert.BoxOuterBorders) = (0.2f, new(Gap));
            (alert.BoxControl, alert.TitleControl, alert.MessageControl) = (box, title, message);
            (alert.AlertTitle, alert.AlertText) = (titleText, messageText);
            (alert.OkButton, alert.OkCaption) = (ok, ok.SceneObject.Find("normal/title")!.Get<SpriteText>());
            (alert.OtherButton, alert.OtherCaption) = (other, other?.SceneObject.Find("normal/title")!.Get<SpriteText>());
            (alert.CancelButton, alert.CancelCaption) = (cancel, cancel?.SceneObject.Find("normal/title")!.Get<SpriteText>());
            (alert.ButtonsSpacing, alert.NoTitleBorder) = (Gap, Inside - AboveMessage);
            before?.Invoke(alert);
        });
    }

    /// <summary>Room for a dialog's own contents.</summary>
    /// <param name="height">In points.</param>
    public static SceneObject AddContent(this Alert alert, float height)
    {
        var content = new SceneObject("content", alert.BoxControl!.SceneObject).Add<Control>(control =>
            (control.Anchor, control.DesignSize, control.BorderMin, control.BorderMax) =
                ([BOTH_SIDE, MIN_SIDE], new(0, height), new(Inside, 0), new(Inside, 0)));
        alert.ContentControl = content;
        alert.SceneObject.Get<AlertAnimation>()?.BoxAlertContent.Add(content);
        return content.SceneObject;
    }

    [Resource("Templates/Interface/Alerts/AlertOk")]
    private static void AlertOk(SceneObject root) => root.AddDialog<Alert>(hasCancel: false);

    [Resource("Templates/Interface/Alerts/AlertOkCancel")]
    private static void AlertOkCancel(SceneObject root) => root.AddDialog<Alert>(hasCancel: true);

    [Resource("Templates/Interface/Alerts/AdsPanel")]
    private static void AdsPanel(SceneObject root) => root.AddDialog<AdsPanel>(hasCancel: false);

    [Resource("Templates/Interface/Alerts/Rate")]
    private static void Rate(SceneObject root) => root.AddDialog<Rate>(hasCancel: true, alert =>
    {
        const float Size = 40;
        const float Count = 5;
        var row = new SceneObject("stars", alert.AddContent(Size + Gap)).Add<Control>(control =>
            (control.Anchor, control.DesignSize) = ([CENTER, MIN_SIDE], new(Count * Size, Size)));
        alert.Stars = new CheckBox[(int)Count];
        for (var i = 0; i < Count; i++)
        {
            var star = new SceneObject($"star{i}", row.SceneObject);
            star.AddFilling<Control>("off").SceneObject.AddIcon("icon", "star", "SecondaryTextColor");
            star.AddFilling<Control>("on").SceneObject.AddIcon("icon", "star-on", "AccentColor");
            alert.Stars[i] = star.Add<CheckBox>(box => (box.Anchor, box.DesignSize, box.BorderMin) = ([MIN_SIDE, CENTER], new(Size), new(i * Size, 0)));
        }
    });

    private static ButtonDisabled AddButton(SceneObject parent, string template, string name)
    {
        var made = Resources.Load<Template>($"Templates/Interface/{template}")!.Create(parent);
        made.Name = name;
        var button = made.Get<ButtonDisabled>()!;
        button.Anchor = [BOTH_SIDE, MIN_SIDE];
        return button;
    }
}
