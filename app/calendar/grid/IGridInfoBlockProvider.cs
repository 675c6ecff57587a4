using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Tells about the chosen day in one or more rows.</summary>
public interface IGridInfoBlockProvider
{
    /// <summary>The old day fades out before the new one comes.</summary>
    bool IsAnimInfoBlock { get; }

    /// <summary>Points that a row needs at a width.</summary>
    float BlockSpace(SkyParams skyParams, int index, float width);
    int BlockCount(SkyParams skyParams);

    /// <summary>Gets the day's facts, then calls.</summary>
    void UpdateInfoBlock(SkyParams skyParams, Action completion);
    Control? GetInfoBlock(SkyParams skyParams, int index);
}
