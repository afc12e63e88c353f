// The values of one analytics event by their names; all modules are handed the same table.
global using EventTable = System.Collections.Generic.Dictionary<string, object?>;
