using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>What a start shows when the program runs already and doesn't answer: whoever has clicked a link would wait for nothing.</summary>
internal static class UnansweredScene
{
    public const string Name = "Unanswered";

    [Scene(Name)]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject("Message").Add<PlainMessage>(static it => it.Text = "RUNS_WITHOUT_ANSWER");
        yield break;
    }
}
