using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Up to six figures of an object in two rows; fewer than four in one.</summary>
public sealed class ObjectInfoCell : Control
{
    private const int Columns = 3, MostFigures = 2 * Columns;
    private const float Gap = 16;
    private const string OtherUnit = " / ";

    /// <summary>Distances of stars are told in two units, of which the last one is the better known.</summary>
    /// <returns>Whether they need a single row.</returns>
    public bool Init(IObjectInfoProvider provider, SkyParams param)
    {
        var figures = provider.SharingFigures(param);
        var shown = (figures?.Keys ?? []).Zip(figures?.Values ?? []).Take(MostFigures)
            .Select(static row => (Localization.Localize("SHARING_" + row.First, "share"), row.Second.Split(OtherUnit)[^1])).ToArray();
        var isOneRow = shown.Length <= Columns;
        var first = isOneRow ? shown.Length : (shown.Length + 1) / 2;
        var height = ObjectInfoUnitControl.AddRow(this, 0, shown[..first]);
        if (!isOneRow)
            height += Gap + ObjectInfoUnitControl.AddRow(this, height + Gap, shown[first..]);
        DesignSize = DesignSize with { Y = height };
        return isOneRow;
    }
}
