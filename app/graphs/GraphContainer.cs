using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A graph of objects against time, with its legend.</summary>
public class GraphContainer : Control
{
    /// <summary>Its moment is the graph's middle; that of the time machine unless another is set before <see cref="Init(SkyObject)"/>.</summary>
    public ITimeProvider? TimeProvider { get; set; }

    /// <summary>Set before <see cref="Init(SkyObject)"/>.</summary>
    public JdLongPressedHandler? JdLongPressed { get; set; }

    public void Init(SkyObject? obj) { }
    public void Init(IEventInfoProvider eventInfoProvider) { }
    public void ChangeMode(GraphProviderType providerType) { }

    /// <summary>Points of graph and legend at this width.</summary>
    public float Height(float parentWidth) => 0;
}
