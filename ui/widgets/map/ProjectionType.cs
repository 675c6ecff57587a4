/*
 * Tells two map projections apart; WebMercatorWorldMapProjectionBase reports Mercator.
 */
namespace Ostrel.Interface.Map;

public enum ProjectionType { Equirectangular = 0, Mercator = 1 }
