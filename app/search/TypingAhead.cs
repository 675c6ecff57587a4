using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>Whoever opens a search types at once: letters that arrive while the screen still moves are kept for its field.</summary>
internal static class TypingAhead
{
    /// <param name="take">Gets them when the panel stands, if there were any.</param>
    public static void Gather(NavigationManager navigation, INavigationPanel panel, Action<string> take)
    {
        if (Input.PointerIsTouch)
            return;
        Input.StartText(default);
        Dispatcher.Add(Gather());

        IEnumerator Gather()
        {
            var typed = "";
            while (navigation.IsTransitInProgress)
            {
                typed += Input.Text;
                yield return null;
            }

            // The field sees only what comes after this frame.
            typed += Input.Text;
            if (!ReferenceEquals(navigation.TopPanel, panel))
                Input.StopText();
            else if (typed.Trim().Length > 0)
                take(typed);
        }
    }
}
