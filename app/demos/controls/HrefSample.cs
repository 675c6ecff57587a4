/*
 * Shows a text with four links and reports the index of the one that is clicked. The text and the
 * link analyzer sit on the same object, and the click arrives through IndexedHrefClicked. A
 * separate button counts its own clicks in its title.
 */
using System.Collections;
using System.Globalization;
using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>A text whose links are numbers. It says which one was clicked.</summary>
internal static class HrefSample
{
    /// <summary>
    /// The text is read as rich text, so the links have to stay well-formed tags.
    /// </summary>
    private const string Words = "Venus is at its best <a href=\"0\">before sunrise</a> or <a href=\"1\">after sunset</a>, "
        + "Jupiter <a href=\"2\">around midnight</a>, and the Moon <a href=\"3\">whenever it is up</a>.";

    [Scene("Href", "A text with links")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Href", Fill);

    private static void Fill(SampleRoom room)
    {
        var i = 0;
        var home = new SceneObject("text", room.Middle);
        home.Add<HrefAnalyzer>();
        var text = home.Add<IndexedHrefText>(it =>
        {
            (it.Anchor, it.BorderMin, it.BorderMax) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], new(16), new(16));
            (it.Font, it.ColorTag, it.CharacterSizeTag) = (InterfaceFonts.Regular, "TextColor", "TextSize");
            (it.Multiline, it.RichText, it.Text) = (true, true, Words);
        });
        text.IndexedHrefClicked += (_, index) => room.Say(index.ToString(CultureInfo.InvariantCulture));
        // Declared before the button is made, because the lambda that is passed to AddButton uses
        // the variable which that call fills. The first click shows "Test 1".
        ButtonDisabled? test = null;
        test = room.AddButton("Test", () => test!.SetTitle($"Test {++i}"));
    }
}
