using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Facts as a table: names at the left, a column of values for each object.</summary>
public class InfoFigureDataControl : Control
{
    public void Init(InfoFigureData data) { }
    public void Init(FigureData[] data) { }

    /// <summary>New values under the same names.</summary>
    public void UpdateFigures(InfoFigureData data) { }
    public void UpdateFigures(FigureData[] data) { }

    /// <summary>Lays the rows out below each other and says how much room they take.</summary>
    public float GetHeight(float parentWidth) => 0;
}
