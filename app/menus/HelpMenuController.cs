using System.Globalization;
using Ostrel.Service;

namespace Ostrel.NoctovaPro;

/// <summary>Opens the lists of the help. Of the questions at most one shows its answer: a press folds it open, the next one shut.</summary>
/// <param name="page">The list that it serves; null for the menu before them.</param>
public sealed class HelpMenuController(HelpPage? page) : MenuController
{
    /// <summary>A question "q1" stands in for its answer "a1" while that is folded.</summary>
    public override bool IsItemVisible(string? name) =>
        name is not ['q' or 'a', _, ..] || !int.TryParse(name.AsSpan(1), CultureInfo.InvariantCulture, out var number)
            || name[0] == 'a' == (number == page?.Answered);

    protected override void InitParameters() => MenuActions = new()
    {
        ["OpenView"] = list => ServiceInitializer.Instance<NavigationManager>()?.Open(new HelpPageState(NavigationSource.Menu, list!)),
        ["ScrollToRow"] = Fold,
    };

    // Questions lead to their answers below all of them, answers to the first row.
    private void Fold(string? row)
    {
        var target = int.Parse(row!, CultureInfo.InvariantCulture);
        page?.Answered = target == 0 ? null : target - FAQProvider.FAQItemsCount + 1;
        page?.ResetContent();
    }
}
