/*
 * Builds the scene in order: the services, the ground of SkyScene, then FakeSpaceInterface with a
 * line of text for the date.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The small solar system of the info cards, on the whole screen.</summary>
internal static class SpaceDemo
{
    [Scene("Space", "The small solar system of the cards")]
    private static IEnumerator Build(Scene scene)
    {
        SampleRoom.AddServices([.. StartUp.Groups]);
        SkyScene.BuildGround();
        var root = new SceneObject("BaseInterface");
        var date = root.AddText("date", "", "TextColor", "TitleSize", text =>
            (text.Anchor, text.DesignSize, text.BorderMax, text.HorizontalAlignment) =
                ([BOTH_SIDE, MAX_SIDE], new(0, 26), new(0, 16), HorizontalAlignment.Center));
        date.SceneObject.LocalPosition = new(0, 0, -1);
        // The date text has to exist by now, because the callback hands it to the interface as
        // Date.
        BaseInterface.AddTo<FakeSpaceInterface>(root, it => it.Date = date);
        yield break;
    }
}
