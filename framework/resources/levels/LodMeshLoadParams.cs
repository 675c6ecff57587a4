namespace Ostrel;

/// <summary>One mesh.</summary>
public sealed record LodMeshLoadParams : LodSimpleResourceLoadParams;
