namespace Ostrel.Sky;

/// <summary>The set that a figure belongs to: the 88 constellations, asterisms, pointers, and three themed sets.</summary>
public enum ConstellationType { Regular, Quintara, Pelira, Asterism, RayHelper, Sorvane }
