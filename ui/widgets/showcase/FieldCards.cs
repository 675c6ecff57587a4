/*
 * Shows two text fields, one filled with a long text and one limited to 8 characters, both made by
 * Add from the same template.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Fields to type into.</summary>
internal static class FieldCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Text fields", 92);
        Add(room, 0, "Name of a place", field => field.Text = "Observatory on the hill above the old town");
        Add(room, 52, "At most 8 characters", field => field.MaxCharacters = 8);
        yield break;
    }

    /// <summary>
    /// Places the field, writes its hint, then runs the caller's own settings last. The template
    /// must have a "PlaceHolder" child with a SpriteText, or this throws.
    /// </summary>
    private static void Add(SceneObject room, float top, string hint, Action<EditText> before) =>
        TemplateParts.Create<EditText>("Templates/Interface/TextField", room, field =>
    {
        (field.Anchor, field.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, top));
        field.SceneObject.Find("PlaceHolder")!.Get<SpriteText>()!.Text = hint;
        before(field);
    });
}
