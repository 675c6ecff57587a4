using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>Hands a question on to the line that sums it up.</summary>
internal sealed class TestBarDataProvider : IDateBarDataProvider
{
    public event BarDataChangedDelegate? BarDataChanged;

    public void SetParams(VisibleTonightParams tonightParams) => BarDataChanged?.Invoke(tonightParams);
}
