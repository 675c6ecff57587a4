namespace Ostrel;

/// <summary>What a typed text asks for. All of its terms have to fit.</summary>
/// <param name="Terms">Those that say most come first.</param>
/// <param name="Asks">What its other words ask for.</param>
public sealed record SearchQuestion(IReadOnlyList<SearchTerm> Terms, SearchAsks Asks)
{
    public static SearchQuestion None { get; } = new([], SearchAsks.None);

    /// <summary>It asks for a moment: "next meteor shower".</summary>
    public bool IsWhen => Asks.HasFlag(SearchAsks.When);

    /// <summary>It asks what a thing is like: "how far is the Moon".</summary>
    public bool IsFact => Asks.HasFlag(SearchAsks.Fact);

    /// <summary>It asks what there is to see, at most of some kind: "what's up tonight", "planets tonight".</summary>
    public bool IsTonight => Asks.HasFlag(SearchAsks.Tonight) && !Terms.Any(static term => term.IsOfOne || term.Date != null);

    /// <summary>It asks when a thing rises, sets or is highest. A date beside that is the day for which it is asked.</summary>
    public bool IsOfMoment => (Asks & (SearchAsks.Rise | SearchAsks.Set | SearchAsks.Highest)) != 0 && Terms.Any(static term => term.IsOfOne);

    /// <summary>Where nothing has a term beside the others, those may count alone. Names, numbers and dates are hardly ever said by the way,
    /// and a kind only beside a name: there is no eclipse in March. So is what is unknown: beside a mere kind or a date it is the name,
    /// and nobody who asks for the comet Lovejoy wants another one. Eclipses have no names: "I want to see an eclipse".</summary>
    public bool MayLeaveOut(SearchTerm term) => term.IsDescribing || (term.Date == null && !term.HasNumber
        && (!term.IsKnown || term.IsGuess ? Terms.Any(other => other != term && other is { IsOfOne: true, IsGuess: false } or { IsNameless: true })
            : (!term.IsName || term.IsBeside) && Terms.Any(static other => other is { IsName: true, IsBeside: false })
                && Terms.All(static other => other.Date == null)));

    /// <summary>Null when there is at most one that may be left out.</summary>
    public SearchQuestion? WithoutUnknown()
    {
        SearchTerm[] others = [.. Terms.Where(term => term.IsKnown || !MayLeaveOut(term))];
        return others.Length < Terms.Count - 1 ? this with { Terms = others } : null;
    }

    /// <summary>Without the unknown words beside kinds, which may be no names at all; null when it has none, or a thing or an unknown number.</summary>
    public SearchQuestion? OfKinds()
    {
        SearchTerm[] others = [.. Terms.Where(static term => term is { IsKnown: true, IsGuess: false })];
        return others.Length < Terms.Count && others.Any(static term => term.Date == null) && !others.Any(static term => term.IsOfOne)
            && !Terms.Any(static term => term is { IsKnown: false, HasNumber: true }) ? this with { Terms = others } : null;
    }

    /// <summary>What it asks of things that always are, on whatever day; null when it names no day, or no thing.</summary>
    public SearchQuestion? WithoutDates()
    {
        SearchTerm[] others = [.. Terms.Where(static term => term.Date == null)];
        return others.Length < Terms.Count && others.Any(static term => term.IsOfOne) && others.All(static term => term.IsKnown)
            ? this with { Terms = others } : null;
    }

    /// <summary>With the month or the year that it counts from today: "eclipse next year"; null when it has none, or names a thing, which always is.</summary>
    public SearchQuestion? Dated(AstroDate today)
    {
        SearchDate? date = Asks.HasFlag(SearchAsks.NextMonth) && today.AddMonths(1) is var next ? new(next.Year, next.Month, 0)
            : Asks.HasFlag(SearchAsks.NextYear) ? new(today.Year + 1, 0, 0) : Asks.HasFlag(SearchAsks.LastYear) ? new(today.Year - 1, 0, 0) : null;
        return date == null || Terms.Any(static term => term.IsOfOne) ? null : this with { Terms = [new("", []) { Date = date }, .. Terms] };
    }

    /// <summary>With the coming year for each day that is told without one.</summary>
    public SearchQuestion Coming(AstroDate today) =>
        this with { Terms = [.. Terms.Select(term => term.Date is { } date ? term with { Date = date.Coming(today) } : term)] };

    /// <summary>How texts begin that have it as it was written.</summary>
    public string[] Words => [.. Terms.Select(static term => term.Written ?? term.Beginning)];
}

/// <summary>One thing that a text tells: a name, a kind, a number, a date, or the beginning of a word.</summary>
/// <param name="Beginning">How texts begin that fit; empty for none.</param>
/// <param name="Texts">Those that fit whole.</param>
public sealed record SearchTerm(string Beginning, IReadOnlyList<string> Texts)
{
    /// <summary>An object is called so, and hardly anybody means the kind by it: "Moon".</summary>
    public bool IsName { get; init; }

    /// <summary>It means one thing and no kind, however little known that is.</summary>
    public bool IsOfOne { get => field || IsName || (HasNumber && Texts.Count > 0); init; }

    /// <summary>It means a kind of things that have no names.</summary>
    public bool IsNameless { get; init; }

    /// <summary>Beside another name it may be none: only a form of its word was written, or it is the place from which people look.</summary>
    public bool IsBeside { get; init; }

    /// <summary>More was typed behind it: nobody is still writing it.</summary>
    public bool IsEnded { get; init; }

    /// <summary>It was written otherwise: the texts are only what may have been meant.</summary>
    public bool IsGuess { get; init; }

    /// <summary>Then this is what was.</summary>
    public string? Written { get; init; }

    /// <summary>Also what is then fits.</summary>
    public SearchDate? Date { get; init; }

    /// <summary>It tells what a thing is like. Kinds may be called so, "red giant", and else it says nothing.</summary>
    public bool IsDescribing { get; init; }

    public bool IsKnown => Texts.Count > 0 || Date != null || IsDescribing;
    public bool HasNumber => Beginning.AsSpan().ContainsAnyInRange('0', '9');
}
