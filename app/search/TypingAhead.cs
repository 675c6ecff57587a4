using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>Whoever opens a search types at once: letters that arrive while the screen still moves are kept for its field.</summary>
internal static class TypingAhead
{
    /// <param name="take">
    /// Gets them when the panel stands, also none, and whether Return came behind them. The field has the focus from then on, not before:
    /// the last letter would arrive twice.
    /// </param>
    public static void Gather(NavigationManager navigation, INavigationPanel panel, Action<string, bool> take)
    {
        if (Input.PointerIsTouch)
            return;
        Input.StartText(default);
        Dispatcher.Add(Gather());

        IEnumerator Gather()
        {
            var (typed, isFinished) = ("", false);

            // The field sees only what comes after the frame in which the panel stands.
            for (var isMoving = true; isMoving;)
            {
                typed += Input.Text;
                isFinished = typed.Length > 0 && (Input.Down(Key.Return) || (isFinished && Input.Text.Length == 0));
                isMoving = navigation.IsTransitInProgress;
                if (isMoving)
                    yield return null;
            }

            if (!ReferenceEquals(navigation.TopPanel, panel))
                Input.StopText();
            else
                take(typed.Trim().Length > 0 ? typed : "", isFinished);
        }
    }
}
