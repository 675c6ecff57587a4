/*
 * Builds the two templates that InfoNoticeController looks up by the name of an InfoNoticeType, so
 * the resource paths and the names in that enum must change together. Both go through Build, which
 * makes the surface, the text and the InfoNotice, and leaves to the caller what differs.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The two kinds of notices.</summary>
internal static class NoticeTemplates
{
    private const float Inside = 12;
    private const float Width = 376;
    private const float LineHeight = 20;
    private const float Target = 40;

    // So long it fades, in seconds.
    private const float FadeTime = 0.2f;

    /// <summary>Under the time machine, as wide as that. It can be closed.</summary>
    [Resource("Templates/Interface/InfoNotice/MainScreenInfoNotice")]
    private static void MainScreen(SceneObject root)
    {
        var close = new SceneObject("close", root) { LocalPosition = new(0, 0, -1) };
        close.AddIconLooks("close", "SecondaryTextColor", 20);
        var button = close.Add<ButtonDisabled>(its =>
            (its.Anchor, its.DesignSize, its.BorderMax, its.MouseControl) = ([MAX_SIDE, MAX_SIDE], new(Target), new(2, 2), true));
        // 376 - 12 - 40 - 4 leaves 320 for the text, and its side borders of 12 and 44 bring the
        // notice back to 376. The 44 keep the text clear of the button, which takes 42 with its
        // own border.
        Build(root, Width - Inside - Target - 4, Target + 4, notice => (notice.Anchor, notice.SourceBorder) = ([CENTER, MAX_SIDE], 8));
        button.OnButtonClick = who => who.Parent?.SceneObject.Get<InfoNotice>()?.Hide(false);
    }

    /// <summary>Beside the control that it describes.</summary>
    [Resource("Templates/Interface/InfoNotice/ButtonDescriptionInfoNotice")]
    private static void ButtonDescription(SceneObject root) =>
        Build(root, 300, Inside, notice => (notice.Anchor, notice.SourceBorder, notice.MinSize) = ([CENTER, MIN_SIDE], 8, new(200, 44)));

    private static void Build(SceneObject root, float textWidth, float right, Action<InfoNotice> before)
    {
        root.AddFloatingSurface();
        var text = root.AddText("text", "", before: its =>
            (its.Multiline, its.BorderMin, its.BorderMax) = (true, new(Inside, Inside / 2), new(right, Inside / 2)));
        root.Add<InfoNotice>(notice =>
        {
            (notice.TextMessage, notice.AlphaAnimationTime, notice.MouseControl) = (text, FadeTime, true);
            (notice.MinSize, notice.MaxSize) = (new(textWidth, LineHeight + (2 * Inside)), new(textWidth, 200));
            // Comes after the defaults so that it can replace them: the button description lowers
            // MinSize to 200 by 44 but keeps 300 as its greatest text width.
            before(notice);
        });
        root.LocalPosition = new(0, 0, -10);
    }
}
