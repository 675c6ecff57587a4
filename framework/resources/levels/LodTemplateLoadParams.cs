namespace Ostrel;

/// <summary>One template.</summary>
public sealed record LodTemplateLoadParams : LodSimpleResourceLoadParams;
