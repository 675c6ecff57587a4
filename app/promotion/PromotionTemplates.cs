/*
 * Builds two templates in code, each under the path in its Resource attribute: the eclipse button,
 * whose parts are handed to PromoButtonControl, and the newsletter dialog with its three text
 * fields. Both begin with smaller templates loaded by path, which have to exist under those names.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The form for the newsletter, and the button on the card of an eclipse.</summary>
internal static class PromotionTemplates
{
    private const float FieldHeight = 44;
    private const float FieldGap = 8;
    private const float AboveFields = 12;

    /// <summary>As wide as its card; the program's icon stands at the left.</summary>
    [Resource("Templates/Cards/EclipsePromotion")]
    private static void Promotion(SceneObject root)
    {
        const float Height = 40;
        const float Icon = 24;
        var button = Resources.Load<Template>("Templates/Interface/QuietButton")!.Create(root).Get<Button>()!;
        (button.Anchor, button.DesignSize, button.BorderMin, button.BorderMax) =
            ([BOTH_SIDE, CENTER], new(0, Height), new(CardParts.Margin, 0), new(CardParts.Margin, 0));
        // The icon stands (40 - 24) / 2 = 8 points from the side, as much as is left above and
        // below it.
        var picture = new SceneObject("picture", button.SceneObject) { LocalPosition = new(0, 0, -1) }.Add<AppPicture>(it =>
            (it.Anchor, it.DesignSize, it.BorderMin) = ([MIN_SIDE, CENTER], new(Icon), new((Height - Icon) / 2, 0)));
        // One card margin taller than the button; PromoButtonControl.Height reports this sum.
        root.Add<PromoButtonControl>(it =>
            (it.Anchor, it.DesignSize, it.Button, it.Picture) = ([BOTH_SIDE, MAX_SIDE], new(0, Height + CardParts.Margin), button, picture));
    }

    [Resource("Templates/Panels/" + nameof(NxProEmailSubscriptionView))]
    private static void Newsletter(SceneObject root) => root.AddDialog<NxProEmailSubscriptionView>(hasCancel: true, view =>
    {
        // 3 * 44 + 2 * 8 + 12 = 160 points: the fields, the gaps between them and the space before
        // the first.
        var content = view.AddContent((3 * FieldHeight) + (2 * FieldGap) + AboveFields);
        (view.Email, view.FirstName, view.LastName) = (AddField("email", 0), AddField("firstName", 1), AddField("lastName", 2));

        // Each field is 44 + 8 = 52 points further on: they start at 12, 64 and 116, and the last
        // ends at 160, where the content ends.
        EditText AddField(string name, int index)
        {
            var field = Resources.Load<Template>("Templates/Interface/TextField")!.Create(content).Get<EditText>()!;
            field.SceneObject.Name = name;
            (field.Anchor, field.DesignSize, field.BorderMax) =
                ([BOTH_SIDE, MAX_SIDE], new(0, FieldHeight), new(0, AboveFields + (index * (FieldHeight + FieldGap))));
            return field;
        }
    });
}
