using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The form for the newsletter.</summary>
internal static class PromotionTemplates
{
    private const float FieldHeight = 44;
    private const float FieldGap = 8;
    private const float AboveFields = 12;

    [Resource("Templates/Panels/" + nameof(NxProEmailSubscriptionView))]
    private static void Newsletter(SceneObject root) => root.AddDialog<NxProEmailSubscriptionView>(hasCancel: true, view =>
    {
        var content = view.AddContent((3 * FieldHeight) + (2 * FieldGap) + AboveFields);
        (view.Email, view.FirstName, view.LastName) = (AddField("email", 0), AddField("firstName", 1), AddField("lastName", 2));

        EditText AddField(string name, int index)
        {
            var field = Resources.Load<Template>("Templates/Interface/TextField")!.Create(content).Get<EditText>()!;
            field.SceneObject.Name = name;
            (field.Anchor, field.DesignSize, field.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, FieldHeight), new(0, AboveFields + (index * (FieldHeight + FieldGap))));
            return field;
        }
    });
}
