namespace Ostrel.NoctovaPro;

/// <summary>Sums up below the date bar what tonight's list answers: place, time, magnitude, direction and kinds of objects.</summary>
public class DateBarParams : Control
{
    private IDateBarDataProvider? _dateBarDataProvider;

    public DateBarLine? location { get; set; }
    public DateBarIcons? displayedObjectsIcons { get; set; }
    public DateBarLine? timeInterval { get; set; }
    public DateBarLine? magnitude { get; set; }

    /// <summary>First the whole sky, second a direction.</summary>
    public TwoStateControl? direction { get; set; }

    public void Init(IDateBarDataProvider provider)
    {
        Leave();
        _dateBarDataProvider = provider;
        provider.BarDataChanged += SetText;
    }

    public void SetText(VisibleTonightParams tonightParams) { }

    public void UpdateDisplayedObjects(DisplayedObjects objects) { }

    protected override void OnDestroy()
    {
        Leave();
        base.OnDestroy();
    }

    private void Leave()
    {
        if (_dateBarDataProvider != null)
            _dateBarDataProvider.BarDataChanged -= SetText;
        _dateBarDataProvider = null;
    }
}
