using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The line under the curves of a graph: it moves with the flat camera that looks at the graph.</summary>
public class TrackerLineMesh : LineMesh;
