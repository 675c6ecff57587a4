/*
 * Fills two cards, one with buttons and a check box, the other with icons and a wait wheel. Build
 * asks Showcase for both rooms and hands each to its own method. Place puts the templated controls
 * on rows of equal height, while the icons are laid out by a running column and row.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Buttons in their looks, check boxes, and the switch from day to night.</summary>
internal static class ButtonCards
{
    private const float RowHeight = 48;

    [Scene(Showcase.Name, "Buttons, sliders, fields, tabs")]
    private static IEnumerator Build(Scene scene)
    {
        AddButtons(Showcase.AddCard(scene, "Buttons", 4 * RowHeight));
        AddPictures(Showcase.AddCard(scene, "Icons", 4 * RowHeight));
        yield break;
    }

    private static void AddButtons(SceneObject room)
    {
        var night = Place<ButtonDisabled>(room, "Templates/Interface/Button", 0, 0);
        night.SetTitle("Night colours");
        // The tag is read at each click, so the button flips whatever mode is current; a mode
        // other than night_landscape leads to night.
        night.OnButtonClick = _ =>
            Styles.Instance.CurrentModeTag = Styles.Instance.CurrentModeTag == "night_landscape" ? "normal_landscape" : "night_landscape";
        var quiet = Place<ButtonDisabled>(room, "Templates/Interface/QuietButton", 0, 136);
        quiet.SetTitle("Quiet");

        var target = Place<ButtonDisabled>(room, "Templates/Interface/Button", 1, 0);
        target.SetTitle("Save");
        var box = Place<CheckBox>(room, "Templates/Interface/CheckBox", 2, 0);
        box.DesignSize = new(260, 32);
        box.SetTitle("The button above is off");
        // Reads the box when it is clicked and sets the other button to the opposite: a box that
        // is on turns "Save" off.
        box.OnButtonClick = _ => target.Enabled = !box.On;

        var left = 0f;
        foreach (var icon in new[] { "search", "calendar", "settings", "telescope", "close" })
        {
            var button = Place<ButtonDisabled>(room, "Templates/Interface/IconButton", 3, left);
            // Each child of the button is a look with its own icon sprite, so all of them get the
            // picture, or it would differ from look to look. Children without an icon are passed
            // over.
            foreach (var look in button.SceneObject.Children)
                look.Find("icon")?.Get<Sprite>()?.ShowIcon(icon);
            left += 50;
        }
    }

    private static void AddPictures(SceneObject room)
    {
        // Column and row of the next icon, six to a row, so the 18 names fill three rows. The
        // eighth icon has x = 1 and y = 1 and stands 50 from the left and 54 from the top.
        var (x, y) = (0, 0);
        foreach (var icon in new[] { "sun", "moon", "planet", "star-on", "galaxy", "meteor", "satellite", "telescope",
            "compass", "bell", "clock", "globe", "location", "layers", "heart-on", "photo", "music", "share" })
        {
            room.AddIcon(icon, icon, before: sprite =>
                (sprite.Anchor, sprite.BorderMin, sprite.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(4 + (x * 46), 0), new(0, 8 + (y * 46))));
            (x, y) = x == 5 ? (0, y + 1) : (x + 1, y);
        }

        TemplateParts.Create<SimpleWaitWheel>("Templates/Interface/WaitWheel", room,
            wheel => (wheel.Anchor, wheel.BorderMin) = ([MIN_SIDE, MIN_SIDE], new(4, 16)));
    }

    /// <summary>
    /// Rows count down from the top: row 2 lies 2 * 48 = 96 below it. The result is declared as not
    /// null, so a template that yields nothing shows up only where the caller first uses it.
    /// </summary>
    private static T Place<T>(SceneObject room, string template, int row, float left) where T : Control => TemplateParts.Create<T>(template, room, control =>
        (control.Anchor, control.BorderMin, control.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(left, 0), new(0, row * RowHeight)))!;
}
