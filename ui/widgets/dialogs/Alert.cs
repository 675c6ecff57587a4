namespace Ostrel;

/// <summary>A dialog: a box with a title, a message and one or two buttons over everything else.</summary>
public class Alert : Panel
{
    /// <summary>Takes what the user has pressed: the name of the button, or "ButtonBack".</summary>
    public Action<string>? OnAlert { get; set; }

    /// <summary>Its name in the statistics.</summary>
    public string? type { get; set; }

    /// <summary>The back key is told as such and presses no button.</summary>
    public bool ReportBack { get; set; }

    public float AppearanceProgress { get; set; }
    public string? Title { get; set; }
    public string? Text { get; set; }
    public string? OkTitle { get; set; }
    public string? CancelTitle { get; set; }

    public virtual void CloseAction(string action) => Close();
    public void CloseImmediately() => Close();
}
