namespace Ostrel;

/// <summary>Names that events of different parts share.</summary>
public static class AnalyticsKeys
{
    public const string Id = nameof(Id);
    public const string Type = nameof(Type);
    public const string AdditionalId = nameof(AdditionalId);
    public const string Source = nameof(Source);
    public const string URL = nameof(URL);
    public const string Info = nameof(Info);
    public const string Reason = nameof(Reason);
    public const string From = nameof(From);
    public const string To = nameof(To);
    public const string Tag = nameof(Tag);
    public const string Duration = nameof(Duration);
    public const string Count = nameof(Count);
    public const string Status = nameof(Status);
    public const string Localization = nameof(Localization);
}
