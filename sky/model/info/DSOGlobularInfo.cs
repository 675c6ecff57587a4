namespace Ostrel.Sky;

/// <param name="Id">Of the cluster.</param>
/// <param name="Concentration">How much denser its middle is.</param>
/// <param name="ConcentrationIndex">Its class, 1 for the densest; part of the name of its model.</param>
public sealed record DSOGlobularInfo(int Id, float Concentration, int ConcentrationIndex);
