namespace Ostrel.Sky;

public sealed class DwarfSolarObject(Data.Dwarf dwarf, SolarOrbit orbit) : SmallSolarObject(dwarf, dwarf, orbit)
{
    public override string TypeIdentifier => "Dwarfs";
}
