using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>A question on a card of its own.</summary>
internal static class SurveyTemplate
{
    private const float Padding = 20;

    [Resource("Templates/Panels/Survey")]
    private static void Build(SceneObject root)
    {
        var card = root.AddFilling<Control>("card", it => (it.BorderMin, it.BorderMax) = (new(-Padding), new(-Padding)));
        card.SceneObject.AddFloatingSurface();
        var (description, question) = (AddText(root, "description", "SecondaryTextColor", "CaptionSize"), AddText(root, "question", "TextColor", "TextSize"));
        var conclusion = AddText(root, "conclusion", "TextColor", "TextSize");
        conclusion.Anchor = [CENTER, CENTER];
        var answers = new SceneObject("answers", root).Add<Control>(it => it.Anchor = [CENTER, MAX_SIDE]);
        root.Add<Survey>(its =>
        {
            (its.Anchor, its.DesignSize) = ([CENTER, CENTER], new(its.MaxAvailableWidth, 0));
            (its.Description, its.Question, its.Conclusion, its.AnswerContainer) = (description, question, conclusion, answers);
            its.AnswerTemplate = Resources.Load<Template>("Templates/Interface/QuietButton");
        });
    }

    private static SpriteText AddText(SceneObject root, string name, string color, string size) => root.AddText(name, "", color, size, text =>
    {
        (text.Anchor, text.HorizontalAlignment) = ([CENTER, MAX_SIDE], HorizontalAlignment.Center);
        (text.Multiline, text.HasVerticalLimit) = (true, false);
    });
}
