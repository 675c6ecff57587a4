using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Up to six figures of an object in two rows; fewer than four in one.</summary>
public sealed class ObjectInfoCell : Control
{
    private const int Columns = 3, MostFigures = 2 * Columns;
    private const float RowHeight = 92;
    private const string Unknown = "-", OtherUnit = " / ";

    /// <summary>Distances of stars are told in two units, of which the last one is the better known.</summary>
    /// <returns>Whether they need a single row.</returns>
    public bool Init(IObjectInfoProvider provider, SkyParams param)
    {
        var figures = provider.SharingFigures(param);
        var rows = (figures?.Keys ?? []).Zip(figures?.Values ?? []).Where(static row => row.Second != Unknown).Take(MostFigures).ToArray();
        var isOneRow = rows.Length <= Columns;
        for (var i = 0; i < rows.Length; i++)
        {
            var (column, row) = (i % Columns, i / Columns);
            TemplateParts.Create<ObjectInfoUnitControl>("Templates/Sharing/Figure", SceneObject, unit =>
                unit.Anchor = [column switch { 0 => MIN_SIDE, 1 => CENTER, _ => MAX_SIDE }, isOneRow || row == 0 ? MAX_SIDE : MIN_SIDE])
                ?.Show(Localization.Localize("SHARING_" + rows[i].First, "share"), rows[i].Second.Split(OtherUnit)[^1]);
        }

        if (isOneRow)
            DesignSize = DesignSize with { Y = RowHeight };
        return isOneRow;
    }
}
