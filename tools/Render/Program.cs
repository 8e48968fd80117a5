Console.WriteLine("Zivazo");
