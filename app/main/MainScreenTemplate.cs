/*
 * Builds the main screen from templates and hands the finished parts to a MainScreenControlsRoot.
 * AddMainScreen makes the screen's object and its column first, fills the column through Make,
 * puts the round button and the notices on the overlay, and adds the root component last, because
 * its initializer takes references to all the controls made before.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Stands the controls of the main screen into the interface.</summary>
internal static class MainScreenTemplate
{
    /// <param name="overlay">Lies over the other screens: holds the round button and the notices.</param>
    public static MainScreenControlsRoot AddMainScreen(this SceneObject root, SceneObject overlay)
    {
        var home = new SceneObject("MainScreen", root);
        var column = home.AddFilling<Control>("column");
        var (machine, quick) = (Make<TimeMachine>("Templates/TimeMachine/MainScreen", column.SceneObject),
            Make<FastSettings>("Templates/MainScreen/QuickSettings", column.SceneObject));
        var bar = Make<MainButtonsBar>("Templates/MainScreen/ButtonsBar", column.SceneObject);
        bar.SceneObject.LocalPosition = new(0, 0, 10);
        var button = Make<FloatingButton>("Templates/MainScreen/FloatingButton", overlay);
        overlay.AddFilling<InfoNoticeController>("Notices");
        return home.Add<MainScreenControlsRoot>(its =>
        {
            its.Anchor = [BOTH_SIDE, BOTH_SIDE];
            its.InterfacePart = column;
            its.TimeMachine = machine;
            its.FastSettings = quick;
            its.MainButtonsBar = bar;
            its.FloatingButton = button;
        });
    }

    /// <summary>
    /// The template must exist at the path, and what Create returns must carry a T: the ! marks
    /// check nothing at run time.
    /// </summary>
    private static T Make<T>(string template, SceneObject parent) where T : Control => Resources.Load<Template>(template)!.Create(parent).Get<T>()!;
}
