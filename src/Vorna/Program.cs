System.Console.WriteLine("Vorna");
