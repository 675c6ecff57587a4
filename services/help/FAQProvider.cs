namespace Ostrel.Service;

/// <summary>The questions and answers of the list "HELP_FAQ", in the active language.</summary>
public static class FAQProvider
{
    /// <summary>First all questions, each leading to its answer below.</summary>
    public static IReadOnlyList<FAQRow> CreateFAQ() => [];
}
