namespace Ostrel.NoctovaPro;

/// <summary>The row that looks further. While it does, a wheel turns beside its words.</summary>
public sealed class FindMoreRow : Control
{
    // What is answered sooner needs no wheel.
    private const float SecondsBeforeWheel = 0.3f;

    private float _seconds;

    // From the template.
    public Button? Button { get; set; }
    public Control? Wheel { get; set; }

    public IExternalSearchSource? Source { get; set; }

    /// <summary>After a start it takes a while until all that the program brings can be found.</summary>
    public Func<bool>? IsStillFilled { get; set; }

    protected override void OnUpdate()
    {
        _seconds = Source is { IsSearching: true } || IsStillFilled?.Invoke() == true ? _seconds + Clock.Delta : 0;
        Wheel?.SetActive(_seconds > SecondsBeforeWheel);
    }
}
