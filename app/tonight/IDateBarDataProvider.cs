namespace Ostrel.NoctovaPro;

public delegate void BarDataChangedDelegate(VisibleTonightParams tonightParams);

/// <summary>Tells the date bar which question its line sums up.</summary>
public interface IDateBarDataProvider
{
    event BarDataChangedDelegate? BarDataChanged;
    void SetParams(VisibleTonightParams tonightParams);
}
